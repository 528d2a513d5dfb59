/*
 * Lays out pages in a line and lends scene objects to those that touch the current window.
 * SetInitData has to come first, with the templates and callbacks; FillContent then computes where
 * each item starts and ends, sets the content's length and shows the window. Scrolling leads
 * through ShowContentAt to ShowItem, which takes an object from the pool of the item's prefab or
 * gives it back. Positions carry the sign of the axis, so distances are multiplied by m_axis.Sign
 * before they are compared or added.
 */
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

    /// <summary>
    /// An item's place here equals its index; GetItemByIndex relies on that, and MoveFrom restores
    /// it after a removal.
    /// </summary>
    private readonly List<ListItem> m_itemList = [];
    private readonly Dictionary<string, float> m_prefabSizeMap = [];
    private readonly Dictionary<string, SceneObject> m_assetObjectDic = [];
    private readonly Dictionary<string, List<SceneObject>> m_itemPoolDict = [];
    private string m_defaultPrefabName = "";
    private FuncTab m_funcTab = new();
    private ListAxis m_axis;
    private float m_totalSize;
    private float m_viewStartPos;
    private float m_viewEndPos;
    private float m_containerLastPos;

    private float viewSize => m_axis.LengthOf(Object.Rect());

    private ScrollRect? rect => Get<ScrollRect>();

    public void SetInitData(IReadOnlyDictionary<string, SceneObject> prefabDic, FuncTab funcObj)
    {
        ListenToDrags();
        // The cast goes by number, so both enums must give matching members the same values. The
        // axis has to be set before RegisterTemplate measures the templates along it.
        m_axis = new ListAxis((ListView.ListViewLayoutType)layoutType);
        m_assetObjectDic.Clear();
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
        m_axis.Pin(listContainer);
        m_axis.AllowScrolling(rect);
        // A repeated call would otherwise add the listener twice; listeners added by others are
        // dropped as well.
        rect?.ValueChanged.RemoveAllListeners();
        rect?.ValueChanged.AddListener(OnValueChanged);
        rect?.WheelTurned = TurnByWheel;
    }

    public void FillContent(int listLength)
    {
        m_stopMove = true;
        var position = m_axis.FirstPosition(offset);
        for (var i = 0; i < listLength; i++)
        {
            if (i == m_itemList.Count)
                m_itemList.Add(new ListItem());

            var item = m_itemList[i];
            // Comes before prefabName changes, because RecycleItem finds the pool by the name
            // under which the object was given out.
            RecycleItem(item);
            item.index = i;
            item.prefabName = m_funcTab.GetItemPrefabName?.Invoke(item) ?? m_defaultPrefabName;
            item.tag = m_funcTab.GetItemTag?.Invoke(item) ?? "";
            // With Sign -1, a first position of 0, sizes of 100 and a spacing of 10, two items
            // span 0 to -100 and -110 to -210, and the total becomes 220.
            var size = GetItemSize(item);
            item.startPos = position;
            item.endPos = position + m_axis.Sign * size;
            position = item.endPos + m_axis.Sign * spacing;
        }

        // Runs backwards so that a removal shifts no item still to be visited; a length of zero or
        // less empties the list.
        for (var last = m_itemList.Count - 1; last >= Math.Max(0, listLength); last--)
        {
            RecycleItem(m_itemList[last]);
            m_itemList.RemoveAt(last);
        }

        SetTotalSize(MathF.Abs(position));
        SetHorzontalPosition(listLength);
        // Returns to the position shown last, so a refill keeps its place unless ClearPostion was
        // called before.
        JumpTo(m_containerLastPos);
    }

    public void ForceRefresh() => ShowItems(0, force: true);

    public void RefreshItem(int index)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        // Filled before it is measured, so that GetItemSize can answer for the new content. If the
        // length goes from 100 to 130, the item's end and the items behind it move by 30.
        ShowItem(item, force: true);
        var growth = GetItemSize(item) - item.Length;
        item.endPos += m_axis.Sign * growth;
        MoveFrom(index + 1, growth);
        ShowItems(index + 1, force: false);
    }

    public void RemoveAt(int index)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        RecycleItem(item);
        m_itemList.RemoveAt(index);
        // After the removal this index names the following item. It and those behind it close the
        // gap of length plus spacing and get new indices, hence the forced refill below.
        MoveFrom(index, -item.Length - spacing);
        SetHorzontalPosition(m_itemList.Count);
        ShowItems(index, force: true);
    }

    public void Clear()
    {
        foreach (var item in m_itemList)
            CoreUtils.assetService?.Destroy(item.go);
        m_itemList.Clear();
        // With these sizes gone, SetInitData has to register the templates again before the next
        // FillContent, unless the owner supplies GetItemSize.
        m_prefabSizeMap.Clear();
        m_posList.Clear();
        m_containerLastPos = 0;
        SetTotalSize(0);
        rect?.StopMovement();
    }

    public ListItem? GetItemByIndex(int index) => index >= 0 && index < m_itemList.Count ? m_itemList[index] : null;

    public ListItem? GetItemByTag(string tag) => m_itemList.Find(item => item.tag == tag);

    public void ShowContentAt(float pos)
    {
        (m_viewStartPos, m_viewEndPos) = m_axis.Window(pos, viewSize, cacheSize);
        // Not forced, since this runs on each scroll: items that stay in view are not filled
        // again.
        ShowItems(0, force: false);
        m_containerLastPos = pos;
    }

    public void ClearPostion() => m_containerLastPos = 0;

    public float GetContainerPos() => m_axis.PositionOf(listContainer);

    public void SetContainerPos(float position) => listContainer?.AnchoredPosition = m_axis.PointAt(position);

    public float GetContainerSize() => m_axis.LengthOf(listContainer);

    public void SetContainerSize(float size) => listContainer?.SetSize(m_axis.Axis, size);

    protected override void OnDestroy() => Clear();

    private void RegisterTemplate(string name, SceneObject template)
    {
        m_assetObjectDic[name] = template;
        m_prefabSizeMap[name] = m_axis.LengthOf(template.Rect());
        m_defaultPrefabName = name;
        // Pooled copies of a template registered earlier under this name must not be handed out
        // for the new one.
        m_itemPoolDict.GetValueOrDefault(name)?.ForEach(pooled => pooled.Destroy());
        m_itemPoolDict[name] = [];
    }

    private float GetItemSize(ListItem item) => m_funcTab.GetItemSize?.Invoke(item) ?? m_prefabSizeMap[item.prefabName];

    private void OnValueChanged(Vector2 normalized) => ShowContentAt(GetContainerPos());

    private void SetTotalSize(float size)
    {
        m_totalSize = size;
        SetContainerSize(size);
    }

    private void MoveFrom(int first, float growth)
    {
        SetTotalSize(m_totalSize + growth);
        for (var i = first; i < m_itemList.Count; i++)
        {
            var item = m_itemList[i];
            item.index = i;
            item.startPos += m_axis.Sign * growth;
            item.endPos += m_axis.Sign * growth;
            m_axis.Place(item.go, item.startPos);
        }
    }

    private void ShowItems(int first, bool force)
    {
        for (var i = first; i < m_itemList.Count; i++)
            ShowItem(m_itemList[i], force);
    }

    private void ShowItem(ListItem item, bool force)
    {
        // Multiplying by Sign lets one test serve both directions. With Sign -1 and a window from
        // 0 to -100, an item that starts at -110 gives 10 and is out, while one that starts at
        // -100 gives 0 and keeps its object.
        if ((item.endPos - m_viewStartPos) * m_axis.Sign < 0 || (item.startPos - m_viewEndPos) * m_axis.Sign > 0)
        {
            RecycleItem(item);
            return;
        }

        if (!item.HasGameObject())
            GiveObject(item);
        else if (!force)
            return;

        m_axis.Place(item.go, item.startPos);
        item.go.LocalScale = Vector3.One;
        m_funcTab.ItemEnter?.Invoke(item);
    }

    private void GiveObject(ListItem item)
    {
        var pool = m_itemPoolDict[item.prefabName];
        // Tells the owner in ItemEnter whether the object comes from the pool or is a fresh copy.
        item.isInit = pool.Count > 0;
        item.go = item.isInit ? pool[^1] : m_assetObjectDic[item.prefabName].Copy(listContainer?.Object);
        pool.Remove(item.go);
        item.go.SetActive(true);
        m_axis.Pin(item.go.Rect());
    }

    private void RecycleItem(ListItem item)
    {
        if (!item.HasGameObject())
            return;

        item.go.SetActive(false);
        m_itemPoolDict[item.prefabName].Add(item.go);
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
