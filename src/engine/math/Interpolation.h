#pragma once
// Easing curves: from a progress, normally 0 to 1, to an eased fraction. Outside that range most curves
// simply go on.
namespace engine {

class Interpolation {
public:
    using Curve = float (*)(float alpha);
    constexpr explicit Interpolation(Curve curve) : curve(curve) {}

    // What tells the curves of a family apart.
    struct Shape {
        int count; // a power, or bounces
        float base, power, offset, scale;
    };
    using Family = float (*)(float alpha, const Shape& shape);
    constexpr Interpolation(Family family, Shape shape) : family(family), shape(shape) {}

    float ease(float alpha) const { return family ? family(alpha, shape) : curve(alpha); }
    float easeBetween(float start, float end, float alpha) const {
        return start + (end - start) * ease(alpha);
    }

    // "In" starts slowly, "Out" ends slowly, the plain form does both.
    static const Interpolation linear, smoothStep, smoothStep2, smootherStep;
    static constexpr const Interpolation& fade = smootherStep;
    static const Interpolation pow2, pow2In, pow2Out, pow2InInverse, pow2OutInverse;
    static const Interpolation pow3, pow3In, pow3Out, pow3InInverse, pow3OutInverse;
    static const Interpolation pow4, pow4In, pow4Out;
    static const Interpolation pow5, pow5In, pow5Out;
    static const Interpolation sine, sineIn, sineOut;
    static const Interpolation exp10, exp10In, exp10Out;
    static const Interpolation exp5, exp5In, exp5Out;
    static const Interpolation circle, circleIn, circleOut;
    static const Interpolation elastic, elasticIn, elasticOut;
    static const Interpolation swing, swingIn, swingOut;
    static const Interpolation bounce, bounceIn, bounceOut;

    // Curves with numbers of your own: pow2In is Pow(In, 2).
    enum Side { Both, In, Out };
    static Interpolation Pow(Side side, int power);
    static Interpolation Exp(Side side, float base, float power);
    static Interpolation Elastic(Side side, float base, float power, int bounces, float scale);
    static Interpolation Swing(Side side, float scale);
    static Interpolation Bounce(Side side, int bounces); // 2 to 5

private:
    Curve curve = nullptr;
    Family family = nullptr;
    Shape shape{};
};

} // namespace engine
