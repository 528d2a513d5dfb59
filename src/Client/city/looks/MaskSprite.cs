namespace Client;

/// <summary>
/// A sprite of the city that changes its material and colours. These go into its renderer's own values: materials stay shared.
/// </summary>
public sealed class MaskSprite : Component
{
    /// <summary>Lies like the sprite's page, and says what takes the owner's colour and what shines at night.</summary>
    public Texture? m_maskTex;

    /// <summary>Its materials are those whose names end in "_road".</summary>
    public bool isRoad;

    private static readonly ShaderProperty s_scale = "_Scale", s_bouncing = "_Bouncing", s_bounceStep = "_ClickBounceStep";
    private static readonly ShaderProperty s_mask = "_Mask", s_color1 = "_Color_1", s_color2 = "_Color_2";

    private readonly Dictionary<string, Material> m_materials = [];
    private int? m_sortingOrder;
    private int m_latestRequest;

    /// <summary>The sprite that was asked for last.</summary>
    public string? m_curSpriteName { get; private set; }

    /// <summary>False while its material must not follow day and night.</summary>
    public bool CanChangeLight { get; private set; } = true;

    private SpriteRenderer Renderer => Get<SpriteRenderer>()!;

    public Texture? GetMask() => m_maskTex;

    public void SetCanChangeLight(bool canChange) => CanChangeLight = canChange;

    public void SetColor1(Color color) => Renderer.Properties.SetColor(s_color1, color);

    public void SetColor2(Color color) => Renderer.Properties.SetColor(s_color2, color);

    public void SetFloat(string name, float value) => Renderer.Properties.SetFloat(name, value);

    /// <summary>Its own order, to which it returns from that of a passing material.</summary>
    public void SetSpriteSortingOrder(int order) => m_sortingOrder = Renderer.SortingOrder = order;

    public void SetCurSpriteName(string? name) => m_curSpriteName = name;

    /// <summary>A sprite that arrives after a newer one was asked for is dropped.</summary>
    public void SetSprite(string? name, Sprite sprite)
    {
        if (name == m_curSpriteName)
            Renderer.Sprite = sprite;
    }

    /// <summary>Gives the shader the mask, if there is one, and ends a bounce.</summary>
    public void SetTexture()
    {
        var values = Renderer.Properties;
        if (m_maskTex != null)
        {
            values.SetTexture(s_mask, m_maskTex);
            values.SetFloat(s_scale, 1);
        }
        else if (values.IsEmpty)
        {
            return;
        }

        values.SetFloat(s_bouncing, 0);
        values.SetFloat(s_bounceStep, 0);
    }

    /// <param name="material">Without one nothing changes.</param>
    /// <param name="order">For as long as it has this material; below 0 for its own.</param>
    public void SetMaterial(Material? material, int order = -1)
    {
        if (material == null)
            return;

        m_materials.TryAdd(material.Name, material);
        m_sortingOrder ??= Renderer.SortingOrder;
        if (Renderer.SharedMaterial != material)
        {
            (Renderer.SharedMaterial, Renderer.SortingOrder) = (material, order < 0 ? m_sortingOrder.Value : order);

            // Its group sorts it by depth among houses, trees and figures; only a passing order lifts it above them.
            Get<SortingGroup>()?.SortingOrder = order > m_sortingOrder ? order : 0;
        }

        SetTexture();
    }

    /// <summary>
    /// Loads a material, once, and takes it. The newest request wins; the callback of one that it has replaced does not come.
    /// </summary>
    public void UpdatedMaterial(string assetName, Action? callback = null, int newOrder = -1)
    {
        var request = ++m_latestRequest;
        if (m_materials.TryGetValue(assetName, out var known))
            Take(known);
        else
            CoreUtils.assetService.LoadAssetAsync<Material>(assetName, record => Take(record.asset() as Material), Object);

        void Take(Material? material)
        {
            if (material != null)
                m_materials.TryAdd(assetName, material);
            if (this.IsMissing() || request != m_latestRequest)
                return;

            SetMaterial(material, newOrder);
            callback?.Invoke();
        }
    }

    protected override void OnCreate() => SetMaterial(Renderer.SharedMaterial);
}
