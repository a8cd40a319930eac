precision highp float;

uniform sampler2D u_texture;

varying vec4 v_color;
varying vec2 v_texCoord;

void main() {
    gl_FragColor = vec4(1.0, 1.0, 1.0, v_color.a * texture2D(u_texture, v_texCoord).a);
}
