using Engine.UI;

namespace Client;

/// <summary>The object under which all windows lie, with its canvas, its camera and a rectangle for each layer.</summary>
internal sealed class UIRoot
{
    private const string RootName = "UIRoot";

    private readonly Dictionary<UILayer, RectTransform> m_layers = [];

    public SceneObject Object { get; private set; } = null!;

    public Canvas Canvas { get; private set; } = null!;

    public Camera Camera { get; private set; } = null!;

    public RawImage? Background { get; private set; }

    public void Init()
    {
        Log.Info($"UIManager InitUIRoot{Time.RealNow:0.###}");
        Object = Scene.Find(RootName) ?? Make();
        Canvas = Object.Get<Canvas>()!;
        Camera = Object.GetInChildren<Camera>()!;
        Background = Object.Find("background_RT")?.Get<RawImage>();
        foreach (var layer in Enum.GetValues<UILayer>())
        {
            if (Object.Find($"Container/{layer}")?.Rect() is { } rect)
            {
                m_layers[layer] = rect;
                continue;
            }

            Log.Error($"Can not find layer transform {layer}");
            Log.Info($"error layer {layer}");
        }
    }

    /// <summary>The layer's rectangle; the root's for an unknown layer.</summary>
    public RectTransform Layer(UILayer layer) => m_layers.GetValueOrDefault(layer) ?? Canvas.RectTransform;

    /// <summary>Where the layer's windows belong; nowhere for an unknown layer.</summary>
    public SceneObject? ParentIn(UILayer layer)
    {
        if (m_layers.TryGetValue(layer, out var rect))
            return rect.Object;

        Log.Error($"Error layer index {(int)layer}");
        return null;
    }

    private static SceneObject Make()
    {
        Log.Warning("你必须要把UIManager/Resources的预制体放到场景或者参考此预制体在场景创建一份！");
        var root = CoreUtils.assetService.Instantiate(Assets.Require<SceneObject>(RootName));
        root.Name = RootName;
        return root;
    }
}
