precision highp float;

uniform sampler2D u_texture;

varying vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 color = v_color * texture2D(u_texture, v_texCoord);
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
