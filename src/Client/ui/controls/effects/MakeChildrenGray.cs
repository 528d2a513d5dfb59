using Engine.UI;

namespace Client;

/// <summary>Turns a widget's images, its sprite or its skeleton grey and back, by swapping their materials.</summary>
public class MakeChildrenGray : Component
{
    private const string GrayMaterialName = "UI_GrayWithMask";

    private readonly List<Image> allChildren = [];

    // By the graphic itself: identity hashes are not unique.
    private readonly Dictionary<Graphic, Material?> originalMaterialDic = [];
    private Material? gray_material;
    private bool m_isLoadGrayMaterial;
    private SpriteRenderer? spriteRenderer;
    private Material? defaultMaterial;
    private SkeletonGraphic? skeletonGraphic;
    private bool _hasFoundParts;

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
        if (BeginGray(GraySpriteRender) && gray_material != null)
            spriteRenderer?.SharedMaterial = gray_material;
    }

    public void NormalSpriteRender()
    {
        IsNormal = true;
        if (defaultMaterial != null)
            spriteRenderer?.SharedMaterial = defaultMaterial;
    }

    public void GraySkeletonGraphic()
    {
        if (BeginGray(GraySkeletonGraphic) && skeletonGraphic != null)
            MakeGray(skeletonGraphic);
    }

    public void NormalSkeletonGraphic()
    {
        IsNormal = true;
        if (skeletonGraphic != null)
            Restore(skeletonGraphic);
    }

    public void LoadGrayMaterial(Action? callback = null)
    {
        if (CoreUtils.assetService is not { } assets)
            return;

        assets.LoadAssetAsync<Material>(GrayMaterialName, Loaded, Object);

        void Loaded(IAsset asset)
        {
            gray_material = asset.asset() as Material;
            if (gray_material == null)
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
            return gray_material != null;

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
        if (_hasFoundParts)
            return;

        _hasFoundParts = true;
        spriteRenderer = Object.GetInChildren<SpriteRenderer>(includeInactive: true);
        defaultMaterial = spriteRenderer?.SharedMaterial;
        skeletonGraphic = Object.GetInChildren<SkeletonGraphic>(includeInactive: true);
    }

    private List<Image> FindImages()
    {
        allChildren.Clear();
        return Object.GetAllInChildren(includeInactive: true, allChildren);
    }

    private void MakeGray(Graphic graphic)
    {
        // Grey from a widget inside this one, or from the row that this one was copied from, is nothing to come back to.
        originalMaterialDic.TryAdd(graphic, graphic.Material == gray_material ? null : graphic.Material);
        graphic.Material = gray_material;
    }

    private void Restore(Graphic graphic)
    {
        if (originalMaterialDic.TryGetValue(graphic, out var original))
            graphic.Material = original;
    }
}
