namespace Client;

/// <summary>Lets a sprite crumble away or come together, with a material that it wears for that time.</summary>
public sealed class DissolveStart : Component
{
    /// <summary>In seconds.</summary>
    public float durTime = 0.8f;

    private const string MaterialName = "map_building_dissolve";

    private Material? m_preMaterial, m_dissolveMat;

    /// <summary>The last request from before the material had arrived.</summary>
    private (int Direction, bool Reset)? m_waiting;

    private SpriteRenderer Renderer => Get<SpriteRenderer>()!;

    /// <param name="reset">Whether the sprite gets its own material back afterwards.</param>
    public void DissolveOut(bool reset) => DoWork(1, reset);

    /// <inheritdoc cref="DissolveOut"/>
    public void DissolveIn(bool reset) => DoWork(0, reset);

    public void DoWork(int direction, bool reset)
    {
        m_waiting = m_dissolveMat == null ? (direction, reset) : null;
        if (m_dissolveMat == null)
            return;

        SetShaderUV();
        Renderer.SharedMaterial = m_dissolveMat;
        Renderer.Properties.SetFloat("_DissolveSpeed", 1 / durTime);
        Renderer.Properties.SetFloat("_StartTime", Time.ForShaders);
        Renderer.Properties.SetFloat("_CutReversal", direction);
        if (reset)
            Timer.Start(durTime, PutMaterialBack, owner: this);
    }

    /// <summary>Tells the shader where the sprite lies on its page.</summary>
    public void SetShaderUV()
    {
        if (Renderer.Sprite is not { } sprite)
            return;

        Renderer.Properties.SetVector("_UV1", Corners(0));
        Renderer.Properties.SetVector("_UV2", Corners(2));

        Vector4 Corners(int first) => new(sprite.CornerUv(first), sprite.CornerUv(first + 1).X, sprite.CornerUv(first + 1).Y);
    }

    private void PutMaterialBack()
    {
        Renderer.SharedMaterial = m_preMaterial!;

        // Night may have fallen since that was on.
        if (DayNightManager.Instance is { isNight: var isNight })
            Get<DayNightMask>()?.DoSetLightOnNow(isNight);
    }

    protected override void OnCreate()
    {
        m_preMaterial = Renderer.SharedMaterial;
        CoreUtils.assetService.LoadAssetAsync<Material>(MaterialName, record =>
        {
            m_dissolveMat = record.asset() as Material;
            if (this.Exists() && m_waiting is var (direction, reset))
                DoWork(direction, reset);
        }, Object);
    }
}
