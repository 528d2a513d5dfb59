namespace Content;

/// <summary>A two-pole state-variable filter, which stays stable while its frequency moves.</summary>
internal struct Filter
{
    private float _tangent;
    private float _damping;
    private float _band;
    private float _low;

    public Filter(float hertz, float sharpness = 0.707f) => Tune(hertz, sharpness);

    public void Tune(float hertz, float sharpness = 0.707f)
    {
        _tangent = MathF.Tan(MathF.PI * Math.Clamp(hertz, 10, Track.Rate * 0.45f) / Track.Rate);
        _damping = 1 / sharpness;
    }

    /// <summary>Takes the next sample and gives what lies below, around and above the frequency.</summary>
    public (float Low, float Band, float High) Pass(float sample)
    {
        var high = (sample - ((_tangent + _damping) * _band) - _low) / (1 + (_tangent * (_tangent + _damping)));
        var band = (_tangent * high) + _band;
        var low = (_tangent * band) + _low;
        _band = (_tangent * high) + band;
        _low = (_tangent * band) + low;
        return (low, band * _damping, high);
    }
}
