using Engine.UI;

namespace Client;

/// <summary>Turns a widget's images, its sprite or its skeleton grey and back, by swapping their materials.</summary>
public class MakeChildrenGray : Component
{
    private const string GrayMaterialName = "UI_GrayWithMask";

    private readonly List<Image> m_allChildren = [];

    // By the graphic itself: identity hashes are not unique.
    private readonly Dictionary<Graphic, Material?> m_originalMaterialDic = [];
    private Material? m_gray_material;
    private bool m_isLoadGrayMaterial;
    private SpriteRenderer? m_spriteRenderer;
    private Material? m_defaultMaterial;
    private SkeletonGraphic? m_skeletonGraphic;
    private bool m_hasFoundParts;

    /// <summary>False while the widget is meant to be grey.</summary>
    public bool IsNormal { get; set; } = true;

    public void Gray()
    {
        if (!BeginGray(Gray))
            return;

        foreach (var image in FindImages())
            MakeGray(image);
    }

    public void Normal()
    {
        IsNormal = true;
        foreach (var image in FindImages())
            Restore(image);
    }

    public void GraySpriteRender()
    {
        if (BeginGray(GraySpriteRender) && m_gray_material != null)
            m_spriteRenderer?.SharedMaterial = m_gray_material;
    }

    public void NormalSpriteRender()
    {
        IsNormal = true;
        if (m_defaultMaterial != null)
            m_spriteRenderer?.SharedMaterial = m_defaultMaterial;
    }

    public void GraySkeletonGraphic()
    {
        if (BeginGray(GraySkeletonGraphic) && m_skeletonGraphic != null)
            MakeGray(m_skeletonGraphic);
    }

    public void NormalSkeletonGraphic()
    {
        IsNormal = true;
        if (m_skeletonGraphic != null)
            Restore(m_skeletonGraphic);
    }

    public void LoadGrayMaterial(Action? callback = null)
    {
        if (CoreUtils.assetService is not { } assets)
            return;

        assets.LoadAssetAsync<Material>(GrayMaterialName, Loaded, Object);

        void Loaded(IAsset asset)
        {
            m_gray_material = asset.asset() as Material;
            if (m_gray_material == null)
                Log.Warning($"{GrayMaterialName} Load Fail");
            m_isLoadGrayMaterial = true;
            callback?.Invoke();
        }
    }

    protected override void OnCreate()
    {
        FindParts();
        LoadGrayMaterial();
    }

    /// <summary>True if the grey material is at hand. While it is loading, the request is repeated when it has come.</summary>
    private bool BeginGray(Action request)
    {
        IsNormal = false;
        FindParts();
        if (m_isLoadGrayMaterial)
            return m_gray_material != null;

        RepeatWhenLoaded(request);
        return false;
    }

    private void RepeatWhenLoaded(Action request) => LoadGrayMaterial(() =>
    {
        if (!IsNormal)
            request();
    });

    // Windows grey widgets that have never been shown, and so were never created.
    private void FindParts()
    {
        if (m_hasFoundParts)
            return;

        m_hasFoundParts = true;
        m_spriteRenderer = Object.GetInChildren<SpriteRenderer>(includeInactive: true);
        m_defaultMaterial = m_spriteRenderer?.SharedMaterial;
        m_skeletonGraphic = Object.GetInChildren<SkeletonGraphic>(includeInactive: true);
    }

    private List<Image> FindImages()
    {
        m_allChildren.Clear();
        return Object.GetAllInChildren(includeInactive: true, m_allChildren);
    }

    private void MakeGray(Graphic graphic)
    {
        // Grey from a widget inside this one, or from the row that this one was copied from, is nothing to come back to.
        m_originalMaterialDic.TryAdd(graphic, graphic.Material == m_gray_material ? null : graphic.Material);
        graphic.Material = m_gray_material;
    }

    private void Restore(Graphic graphic)
    {
        if (m_originalMaterialDic.TryGetValue(graphic, out var original))
            graphic.Material = original;
    }
}
