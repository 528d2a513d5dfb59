using Engine.UI;

namespace Client;

/// <summary>A list of pages, each as long as the view, that holds objects only for those in view and comes to rest on one.</summary>
public partial class PageView : ScrollBaseView
{
    public delegate float ReturnFloat(ListItem item);

    public delegate string ReturnString(ListItem item);

    public enum ListViewLayoutType
    {
        TopToBottom,
        BottomToTop,
        LeftToRight,
        RightToLeft,
    }

    public ListViewLayoutType layoutType;
    public List<string> ItemPrefabDataList = [];
    public RectTransform? listContainer;
    public float offset;
    public float spacing;
    public float cacheSize;
    public float autoScrollTime = 0.2f;

    private readonly List<ListItem> itemList = [];
    private readonly Dictionary<string, float> prefabSizeMap = [];
    private readonly Dictionary<string, SceneObject> assetObjectDic = [];
    private readonly Dictionary<string, List<SceneObject>> mItemPoolDict = [];
    private string defaultPrefabName = "";
    private FuncTab m_funcTab = new();
    private ListAxis _axis;
    private float totalSize;
    private float viewStartPos;
    private float viewEndPos;
    private float containerLastPos;

    private float viewSize => _axis.LengthOf(Object.Rect());

    private ScrollRect? rect => Get<ScrollRect>();

    public void SetInitData(IReadOnlyDictionary<string, SceneObject> prefabDic, FuncTab funcObj)
    {
        ListenToDrags();
        _axis = new ListAxis((ListView.ListViewLayoutType)layoutType);
        assetObjectDic.Clear();
        foreach (var name in ItemPrefabDataList)
        {
            if (prefabDic.TryGetValue(name, out var template))
                RegisterTemplate(name, template);
            else
                Log.Error($"List not find Item Prefab:{name}");
        }

        if (listContainer == null)
        {
            Log.Error("Please set Container");
            return;
        }

        m_funcTab = funcObj;
        _axis.Pin(listContainer);
        _axis.AllowScrolling(rect);
        rect?.ValueChanged.RemoveAllListeners();
        rect?.ValueChanged.AddListener(OnValueChanged);
    }

    public void FillContent(int listLength)
    {
        stopMove = true;
        var position = _axis.FirstPosition(offset);
        for (var i = 0; i < listLength; i++)
        {
            if (i == itemList.Count)
                itemList.Add(new ListItem());

            var item = itemList[i];
            RecycleItem(item);
            item.index = i;
            item.prefabName = m_funcTab.GetItemPrefabName?.Invoke(item) ?? defaultPrefabName;
            item.tag = m_funcTab.GetItemTag?.Invoke(item) ?? "";
            var size = GetItemSize(item);
            item.startPos = position;
            item.endPos = position + _axis.Sign * size;
            position = item.endPos + _axis.Sign * spacing;
        }

        for (var last = itemList.Count - 1; last >= Math.Max(0, listLength); last--)
        {
            RecycleItem(itemList[last]);
            itemList.RemoveAt(last);
        }

        SetTotalSize(MathF.Abs(position));
        SetHorzontalPosition(listLength);
        JumpTo(containerLastPos);
    }

    public void ForceRefresh() => ShowItems(0, force: true);

    public void RefreshItem(int index)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        ShowItem(item, force: true);
        var growth = GetItemSize(item) - item.Length;
        item.endPos += _axis.Sign * growth;
        MoveFrom(index + 1, growth);
        ShowItems(index + 1, force: false);
    }

    public void RemoveAt(int index)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        RecycleItem(item);
        itemList.RemoveAt(index);
        MoveFrom(index, -item.Length - spacing);
        SetHorzontalPosition(itemList.Count);
        ShowItems(index, force: true);
    }

    public void Clear()
    {
        foreach (var item in itemList)
            CoreUtils.assetService?.Destroy(item.go);
        itemList.Clear();
        prefabSizeMap.Clear();
        posList.Clear();
        containerLastPos = 0;
        SetTotalSize(0);
        rect?.StopMovement();
    }

    public ListItem? GetItemByIndex(int index) => index >= 0 && index < itemList.Count ? itemList[index] : null;

    public ListItem? GetItemByTag(string tag) => itemList.Find(item => item.tag == tag);

    public void ShowContentAt(float pos)
    {
        (viewStartPos, viewEndPos) = _axis.Window(pos, viewSize, cacheSize);
        ShowItems(0, force: false);
        containerLastPos = pos;
    }

    public void ClearPostion() => containerLastPos = 0;

    public float GetContainerPos() => _axis.PositionOf(listContainer);

    public void SetContainerPos(float position) => listContainer?.AnchoredPosition = _axis.PointAt(position);

    public float GetContainerSize() => _axis.LengthOf(listContainer);

    public void SetContainerSize(float size) => listContainer?.SetSize(_axis.Axis, size);

    protected override void OnDestroy() => Clear();

    private void RegisterTemplate(string name, SceneObject template)
    {
        assetObjectDic[name] = template;
        prefabSizeMap[name] = _axis.LengthOf(template.Rect());
        defaultPrefabName = name;
        mItemPoolDict.GetValueOrDefault(name)?.ForEach(pooled => pooled.Destroy());
        mItemPoolDict[name] = [];
    }

    private float GetItemSize(ListItem item) => m_funcTab.GetItemSize?.Invoke(item) ?? prefabSizeMap[item.prefabName];

    private void OnValueChanged(Vector2 normalized) => ShowContentAt(GetContainerPos());

    private void SetTotalSize(float size)
    {
        totalSize = size;
        SetContainerSize(size);
    }

    private void MoveFrom(int first, float growth)
    {
        SetTotalSize(totalSize + growth);
        for (var i = first; i < itemList.Count; i++)
        {
            var item = itemList[i];
            item.index = i;
            item.startPos += _axis.Sign * growth;
            item.endPos += _axis.Sign * growth;
            _axis.Place(item.go, item.startPos);
        }
    }

    private void ShowItems(int first, bool force)
    {
        for (var i = first; i < itemList.Count; i++)
            ShowItem(itemList[i], force);
    }

    private void ShowItem(ListItem item, bool force)
    {
        if ((item.endPos - viewStartPos) * _axis.Sign < 0 || (item.startPos - viewEndPos) * _axis.Sign > 0)
        {
            RecycleItem(item);
            return;
        }

        if (!item.HasGameObject())
            GiveObject(item);
        else if (!force)
            return;

        _axis.Place(item.go, item.startPos);
        item.go.LocalScale = Vector3.One;
        m_funcTab.ItemEnter?.Invoke(item);
    }

    private void GiveObject(ListItem item)
    {
        var pool = mItemPoolDict[item.prefabName];
        item.isInit = pool.Count > 0;
        item.go = item.isInit ? pool[^1] : assetObjectDic[item.prefabName].Copy(listContainer?.Object);
        pool.Remove(item.go);
        item.go.SetActive(true);
        _axis.Pin(item.go.Rect());
    }

    private void RecycleItem(ListItem item)
    {
        if (!item.HasGameObject())
            return;

        item.go.SetActive(false);
        mItemPoolDict[item.prefabName].Add(item.go);
        item.go = null!;
    }

    /// <summary>One page.</summary>
    public class ListItem : LineItem;

    /// <summary>How the owner describes and fills the pages.</summary>
    public class FuncTab
    {
        public ReturnFloat? GetItemSize;
        public ReturnString? GetItemTag;
        public ReturnString? GetItemPrefabName;
        public Action<ListItem>? ItemEnter;

        /// <summary>Never called: pages are recycled without notice.</summary>
        public Action<ListItem>? ItemRemove;
    }
}
