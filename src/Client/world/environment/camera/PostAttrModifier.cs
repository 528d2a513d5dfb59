namespace Client;

/// <summary>Hands values that a clip can animate to the material of an effect over the picture. Its shader reads those it knows.</summary>
public sealed class PostAttrModifier : Component
{
    public ImageEffect? processVolume;
    public float lensDistortion_Intensity, lensDistortion_Scale, bloom_Intensity, motionBlur_ShutterAngle;
    public int motionBlur_SampleCount;

    protected override void OnUpdate()
    {
        if (processVolume?.Material is not { } material)
            return;

        material.SetVector("_LensDistortion", new Vector4(lensDistortion_Intensity, lensDistortion_Scale, 0, 0));
        material.SetFloat("_Bloom", bloom_Intensity);
        material.SetVector("_MotionBlur", new Vector4(motionBlur_ShutterAngle, motionBlur_SampleCount, 0, 0));
    }
}
