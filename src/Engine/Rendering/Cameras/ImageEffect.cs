namespace Engine;

/// <summary>
/// Redraws the finished picture of the camera on its object through a material. The shader gets the picture as "_MainTex", the screen
/// corner as aUv and the ray to that corner of the far plane as aNormal. One without "_MainTex" is simply blended over the picture.
/// </summary>
public class ImageEffect : Component
{
    public Material? Material { get; set; }

    internal void AddTo(Camera camera)
    {
        if (Prepare(camera) is { } material)
            camera.EffectMaterials.Add(material);
    }

    /// <summary>Sets the values for this frame and gives the material, or null to leave the picture as it is.</summary>
    protected virtual Material? Prepare(Camera camera) => Material;
}
