namespace Client;

/// <summary>The windows that are loading, shown or hidden: by class and number, in their layers, and stacked by age.</summary>
internal sealed class OpenWindows
{
    /// <summary>Every window that is loaded or loading, by view class.</summary>
    private readonly OrderedDictionary<Type, UIInfo> m_uiCache = [];

    private readonly List<UIInfo>[] m_layers = [.. Enum.GetValues<UILayer>().Select(_ => new List<UIInfo>())];
    private readonly Dictionary<int, UIInfo> m_uiIdDic = [];

    /// <summary>The stacked windows, oldest first.</summary>
    public List<UIInfo> Stack { get; } = [];

    public IReadOnlyDictionary<int, UIInfo> ById => m_uiIdDic;

    /// <summary>Those that are neither stacked nor placed yet as well.</summary>
    public IEnumerable<UIInfo> All => Stack.Union(m_layers.SelectMany(placed => placed)).Union(m_uiCache.Values);

    /// <summary>Whether a window covers the map.</summary>
    public bool HasPopView { get; private set; }

    public bool Has(UIInfo uiInfo) => m_uiCache.GetValueOrDefault(uiInfo.viewClass) == uiInfo;

    public bool IsLoading(UIInfo uiInfo) => Has(uiInfo) && uiInfo.uiObj == null;

    public bool IsAnyLoading(Predicate<UIInfo> kind)
    {
        foreach (var (_, window) in m_uiCache)
        {
            if (window.uiObj == null && kind(window))
                return true;
        }

        return false;
    }

    /// <summary>Two records can share a view class; whatever is asked of either is done to the one that is open.</summary>
    public UIInfo RecordOf(UIInfo uiInfo) => m_uiCache.GetValueOrDefault(uiInfo.viewClass) ?? uiInfo;

    public List<UIInfo> In(UILayer layer) => m_layers[(int)layer];

    public int CountActive(UILayer layer)
    {
        var count = 0;
        foreach (var (_, window) in m_uiCache)
            count += window.IsActive && window.info.layer == layer ? 1 : 0;
        return count;
    }

    public bool IsOnScreen(Func<UIInfo, bool> kind)
    {
        foreach (var (_, window) in m_uiCache)
        {
            if (window.IsActive && kind(window))
                return true;
        }

        return false;
    }

    /// <summary>Whether another window than this, of the kind, is shown and stays.</summary>
    public bool HasOther(UIInfo uiInfo, Predicate<UIInfo> kind) =>
        Stack.Exists(other => other != uiInfo && other is { IsActive: true, IsClosing: false } && kind(other));

    /// <summary>The newest window of a number is found by it, also before it has loaded.</summary>
    public void Number(UIInfo uiInfo) => m_uiIdDic[uiInfo.uiId] = uiInfo;

    public void Add(UIInfo uiInfo) => m_uiCache.Add(uiInfo.viewClass, uiInfo);

    public void Remove(UIInfo uiInfo)
    {
        m_uiCache.Remove(uiInfo.viewClass);
        if (m_uiIdDic.GetValueOrDefault(uiInfo.uiId) == uiInfo)
            m_uiIdDic.Remove(uiInfo.uiId);
        TakeFromLayer(uiInfo);
    }

    // A linked window's layer can have changed since it was placed.
    public void TakeFromLayer(UIInfo uiInfo)
    {
        foreach (var placed in m_layers)
            placed.Remove(uiInfo);
    }

    public void CountPopView(UIInfo uiInfo) => HasPopView |= CountsAsPopView(uiInfo);

    public void RecountPopViews() => HasPopView = Stack.Exists(window => window.IsActive && CountsAsPopView(window));

    private static bool CountsAsPopView(UIInfo window) => window.isJumpPopCheck && window.info.layer > UILayer.FullViewMenuLayer;
}
