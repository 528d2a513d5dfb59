using Engine.UI;

namespace Client;

/// <summary>
/// A list of any length that holds objects only for the items in view. It stands beside a scroll area; its owner gives it templates
/// and callbacks with <see cref="SetInitData"/> and then a count with <see cref="FillContent"/>.
/// </summary>
public partial class ListView : Component
{
    public bool autoPlaySound = true;
    public string soundAssetName = ControlSounds.Scroll;

    /// <summary>The distance between two scroll sounds, in items.</summary>
    public float soundInterval = 1;

    public ListViewLayoutType layoutType;

    /// <summary>The names of the item templates, for the owner to load. The last is the default.</summary>
    public List<string> ItemPrefabDataList = [];

    public RectTransform? listContainer;
    public float offset;
    public float spacing;

    /// <summary>Items this far outside the view are shown too.</summary>
    public float cacheSize;

    public float autoScrollTime = 0.2f;

    /// <summary>A rectangle whose length follows that of the list, plus <see cref="parentOffset"/>, up to its cap.</summary>
    public RectTransform? parentContainer;

    public float parentOffset;
    public float parentMaxHeight;
    public float parentMaxWidth;

    /// <summary>Spreads each showing pass over frames, one item a frame.</summary>
    public bool NeedDelayInstantiate;

    private readonly List<ListItem> m_items = [];
    private readonly Dictionary<string, float> m_prefabSizeMap = [];
    private readonly Dictionary<string, SceneObject> m_assetObjectDic = [];
    private string m_defaultPrefabName = "";
    private FuncTab? m_funcTab;
    private ListAxis m_axis;

    public IReadOnlyList<ListItem> itemList => m_items;

    public int ItemCount => m_items.Count;

    public bool isVertical => m_axis.IsVertical;

    public float totalSize { get; private set; }

    /// <summary>The list's own length. It follows the rectangle, because the player can resize the screen.</summary>
    public float viewSize => m_axis.LengthOf(Object.Rect());

    /// <summary>True from a fill until its showing pass has finished.</summary>
    public bool isFirstFillContent { get; private set; }

    /// <summary>Whether the last fill brought new content, such as that of another tab.</summary>
    public bool isSwitchMenu { get; private set; }

    private ScrollRect? OwnScrollRect => Get<ScrollRect>();

    public void SetInitData(IReadOnlyDictionary<string, SceneObject> prefabDic, FuncTab funcObj)
    {
        m_axis = new ListAxis(layoutType);
        m_assetObjectDic.Clear();
        foreach (var name in ItemPrefabDataList)
        {
            if (prefabDic.TryGetValue(name, out var template))
            {
                RegisterTemplate(name, template);
            }
            else if (!funcObj.RealTimeLoadPrefab)
            {
                Log.Error($"List not find Item Prefab:{name}");
                return;
            }
        }

        if (listContainer == null)
        {
            Log.Error("Please set Container");
            return;
        }

        m_isUpdateItemSize = false;
        m_funcTab = funcObj;
        StartTimer();
        SetContainerLayout();
        ListenTo(OwnScrollRect);
    }

    /// <summary>From <see cref="SetInitData"/> until <see cref="Clear"/>.</summary>
    public bool HasTemplates => m_prefabSizeMap.Count > 0;

    /// <summary>Replaces the callbacks and keeps the templates and the rows' objects.</summary>
    public void SetCallbacks(FuncTab funcObj) => m_funcTab = funcObj;

    /// <summary>Registers one more template, which becomes the default. Ignored before <see cref="SetInitData"/>.</summary>
    public void InsertPrefab(string prefabName, SceneObject? template)
    {
        if (m_funcTab != null && !string.IsNullOrEmpty(prefabName) && template.Exists())
            RegisterTemplate(prefabName, template);
    }

    /// <summary>Lays out so many items and shows those in view. The list stays where the player left it.</summary>
    /// <param name="listLength">The number of items.</param>
    /// <param name="switchMenu">Whether this is new content, whose items come in one after another.</param>
    public void FillContent(int listLength, bool switchMenu = true)
    {
        isSwitchMenu = switchMenu;
        isFirstFillContent = true;
        var keepsLayout = m_funcTab is null or { GetItemPrefabName: null, GetItemSize: null, GetSelfPrefabsSize: false };
        if (keepsLayout && listLength == ItemCount)
        {
            ForceRefresh();
            isFirstFillContent = false;
            return;
        }

        SetTotalSize(LayOut(listLength));
        SetContainerPos(containerLastPos);
        ShowContentAt(containerLastPos);
        UpdateItemSizeEnd();
    }

    /// <summary>Fills the list anew and returns it to its start.</summary>
    public void RefreshAndRestPos(int count)
    {
        TrimTo(0);
        ReturnToStart();
        FillContent(count);
    }

    /// <summary>Fills every item in view again.</summary>
    public void ForceRefresh()
    {
        ShowItems(0, force: true);
        UpdateItemSizeEnd();
    }

    /// <summary>Destroys the objects of the shown items, and forgets the items and the templates' lengths.</summary>
    public void Clear()
    {
        if (CoreUtils.assetService is not { } assets)
            return;

        for (var i = 0; i < m_items.Count; i++)
        {
            // When the list itself is being destroyed the objects count as missing already, yet their owner must let go of them.
            if (m_items[i].go is not { } go)
                continue;

            Release(m_items[i]);
            m_itemObjectDict.Remove(go);
            assets.Destroy(go);
        }

        m_prefabSizeMap.Clear();
        m_items.Clear();
        ReturnToStart();
    }

    public ListItem? GetItemByIndex(int index) => index >= 0 && index < m_items.Count ? m_items[index] : null;

    public ListItem? GetItemByTag(string tag) => m_items.Find(item => item.tag == tag);

    public float GetItemSizeByIndex(int index) => GetItemByIndex(index)?.Length ?? 0;

    /// <summary>The owner's answer, else the length that the item has already, else that of its template.</summary>
    public float GetItemSize(ListItem item)
    {
        if (m_funcTab?.GetItemSize is { } measure)
            return measure(item);

        var keepsLength = m_funcTab is not { GetSelfPrefabsSize: true } && (item.startPos != 0 || item.endPos != 0);
        return keepsLength ? item.Length : m_prefabSizeMap[item.prefabName];
    }

    public string GetItemTag(ListItem item) => m_funcTab?.GetItemTag?.Invoke(item) ?? "";

    public string GetItemPrefabName(ListItem item) => m_funcTab?.GetItemPrefabName?.Invoke(item) ?? m_defaultPrefabName;

    /// <summary>Switches the layout; the owner fills the list afterwards.</summary>
    public void SetLayoutType(int layout)
    {
        if ((int)layoutType == layout)
            return;

        layoutType = (ListViewLayoutType)layout;
        m_axis = new ListAxis(layoutType);
        SetContainerLayout();
    }

    public void SetContainerLayout() => m_axis.Pin(listContainer);

    public float GetContainerSize() => m_axis.LengthOf(listContainer);

    public void SetContainerSize(float size)
    {
        if (listContainer == null)
            return;

        listContainer.SetSize(m_axis.Axis, size);
        parentContainer?.SetSize(m_axis.Axis, MathF.Min(parentOffset + size, isVertical ? parentMaxHeight : parentMaxWidth));
    }

    protected override void OnEnable() => StartTimer();

    protected override void OnDisable() => EndTimer();

    protected override void OnDestroy() => Clear();

    protected override void OnUpdate()
    {
        FinishShowingPasses();
        AdvanceAutoScroll();
        AdvanceSizeAnimation();
    }

    private void RegisterTemplate(string name, SceneObject template)
    {
        m_assetObjectDic[name] = template;
        m_prefabSizeMap[name] = m_axis.LengthOf(template.Rect());
        m_defaultPrefabName = name;
        EmptyPool(name);
    }

    /// <returns>The length of the content.</returns>
    private float LayOut(int count)
    {
        var position = m_axis.FirstPosition(offset);
        for (var i = 0; i < count; i++)
        {
            if (i == m_items.Count)
                m_items.Add(new ListItem());

            var item = m_items[i];
            RecycleItem(item);
            Describe(item, i, i == 0 ? position : position + m_axis.Sign * spacing);
            position = item.endPos;
        }

        TrimTo(count);
        return MathF.Abs(position);
    }

    /// <summary>Asks the owner about an item and gives it its place.</summary>
    private void Describe(ListItem item, int index, float start)
    {
        item.index = index;
        var template = GetItemPrefabName(item);
        if (template != item.prefabName)
            (item.prefabName, item.startPos, item.endPos) = (template, 0, 0);
        item.tag = GetItemTag(item);
        var size = GetItemSize(item);
        item.startPos = start;
        item.endPos = start + m_axis.Sign * size;
    }

    private void TrimTo(int count)
    {
        while (m_items.Count > Math.Max(0, count))
        {
            RecycleItem(m_items[^1]);
            m_items.RemoveAt(m_items.Count - 1);
        }
    }

    private void SetTotalSize(float size)
    {
        totalSize = size;
        SetContainerSize(size);
    }

    private void ReturnToStart()
    {
        containerLastPos = pos = 0;
        SetTotalSize(0);
        OwnScrollRect?.StopMovement();
    }
}
