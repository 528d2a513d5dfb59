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

    private readonly List<ListItem> _items = [];
    private readonly Dictionary<string, float> prefabSizeMap = [];
    private readonly Dictionary<string, SceneObject> assetObjectDic = [];
    private string defaultPrefabName = "";
    private FuncTab? m_funcTab;
    private ListAxis _axis;

    public IReadOnlyList<ListItem> itemList => _items;

    public int ItemCount => _items.Count;

    public bool isVertical => _axis.IsVertical;

    public float totalSize { get; private set; }

    /// <summary>The list's own length. It follows the rectangle, because the player can resize the screen.</summary>
    public float viewSize => _axis.LengthOf(Object.Rect());

    /// <summary>True from a fill until its showing pass has finished.</summary>
    public bool isFirstFillContent { get; private set; }

    /// <summary>Whether the last fill brought new content, such as that of another tab.</summary>
    public bool isSwitchMenu { get; private set; }

    private ScrollRect? OwnScrollRect => Get<ScrollRect>();

    public void SetInitData(IReadOnlyDictionary<string, SceneObject> prefabDic, FuncTab funcObj)
    {
        _axis = new ListAxis(layoutType);
        assetObjectDic.Clear();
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

        mIsUpdateItemSize = false;
        m_funcTab = funcObj;
        StartTimer();
        SetContainerLayout();
        ListenTo(OwnScrollRect);
    }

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

        for (var i = 0; i < _items.Count; i++)
        {
            // When the list itself is being destroyed the objects count as missing already, yet their owner must let go of them.
            if (_items[i].go is not { } go)
                continue;

            Release(_items[i]);
            mItemObjectDict.Remove(go);
            assets.Destroy(go);
        }

        prefabSizeMap.Clear();
        _items.Clear();
        ReturnToStart();
    }

    public ListItem? GetItemByIndex(int index) => index >= 0 && index < _items.Count ? _items[index] : null;

    public ListItem? GetItemByTag(string tag) => _items.Find(item => item.tag == tag);

    public float GetItemSizeByIndex(int index) => GetItemByIndex(index)?.Length ?? 0;

    /// <summary>The owner's answer, else the length that the item has already, else that of its template.</summary>
    public float GetItemSize(ListItem item)
    {
        if (m_funcTab?.GetItemSize is { } measure)
            return measure(item);

        var keepsLength = m_funcTab is not { GetSelfPrefabsSize: true } && (item.startPos != 0 || item.endPos != 0);
        return keepsLength ? item.Length : prefabSizeMap[item.prefabName];
    }

    public string GetItemTag(ListItem item) => m_funcTab?.GetItemTag?.Invoke(item) ?? "";

    public string GetItemPrefabName(ListItem item) => m_funcTab?.GetItemPrefabName?.Invoke(item) ?? defaultPrefabName;

    /// <summary>Switches the layout; the owner fills the list afterwards.</summary>
    public void SetLayoutType(int layout)
    {
        if ((int)layoutType == layout)
            return;

        layoutType = (ListViewLayoutType)layout;
        _axis = new ListAxis(layoutType);
        SetContainerLayout();
    }

    public void SetContainerLayout() => _axis.Pin(listContainer);

    public float GetContainerSize() => _axis.LengthOf(listContainer);

    public void SetContainerSize(float size)
    {
        if (listContainer == null)
            return;

        listContainer.SetSize(_axis.Axis, size);
        parentContainer?.SetSize(_axis.Axis, MathF.Min(parentOffset + size, isVertical ? parentMaxHeight : parentMaxWidth));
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
        assetObjectDic[name] = template;
        prefabSizeMap[name] = _axis.LengthOf(template.Rect());
        defaultPrefabName = name;
        EmptyPool(name);
    }

    /// <returns>The length of the content.</returns>
    private float LayOut(int count)
    {
        var position = _axis.FirstPosition(offset);
        for (var i = 0; i < count; i++)
        {
            if (i == _items.Count)
                _items.Add(new ListItem());

            var item = _items[i];
            RecycleItem(item);
            Describe(item, i, i == 0 ? position : position + _axis.Sign * spacing);
            position = item.endPos;
        }

        TrimTo(count);
        return MathF.Abs(position);
    }

    /// <summary>Asks the owner about an item and gives it its place.</summary>
    private void Describe(ListItem item, int index, float start)
    {
        item.index = index;
        item.prefabName = GetItemPrefabName(item);
        item.tag = GetItemTag(item);
        var size = GetItemSize(item);
        item.startPos = start;
        item.endPos = start + _axis.Sign * size;
    }

    private void TrimTo(int count)
    {
        while (_items.Count > Math.Max(0, count))
        {
            RecycleItem(_items[^1]);
            _items.RemoveAt(_items.Count - 1);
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
