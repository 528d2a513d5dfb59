namespace Client;

/// <summary>Copies an opacity that a clip animates into the second colour of a skeleton's material.</summary>
public sealed class SkeMaterialModify : Component
{
    public Material? mat;
    public float alphaValue;

    private float m_applied;

    /// <summary>Clears the colour until the value next changes.</summary>
    public void Reset() => Apply(0);

    protected override void OnUpdate()
    {
        if (mat != null && alphaValue != m_applied)
            Apply(m_applied = alphaValue);
    }

    private void Apply(float alpha) => mat?.SetColor("_Color2", mat.GetColor("_Color2").WithAlpha(alpha));
}

/// <summary>Holds a skeleton's renderer to a material. A skeleton is one draw, so only the first counts.</summary>
public sealed class MultiMatSpine : Component
{
    public Material[] mats = [];

    protected override void OnUpdate()
    {
        if (mats is [var first, ..])
            Get<Renderer>()?.SharedMaterial = first;
    }
}
