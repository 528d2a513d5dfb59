/*
 * Keeps items with their own positions and lengths, and lends scene objects to those whose start
 * lies in a band around the view. Adding, inserting, removing and placing again end in
 * ShowWithLength, which sets the content's length, computes the band and lets RefreshItemShow hand
 * out or take back objects; scrolling leads to the same refresh through OnValueChanged.
 * SetInitData has to supply the template before an object can appear. An item's index field, not
 * its place in the list, tells its order in the line.
 */
using Engine.UI;

namespace Client;

/// <summary>A simple recycling list of one template, to which the owner adds items one at a time with their lengths.</summary>
public partial class ScrollView : Component, IPressTarget, IReleaseTarget
{
    public ScrollViewLayoutType layoutType;
    public List<string> ItemPrefabDataList = [];
    public RectTransform? listContainer;
    public float offset;
    public float spacing;

    /// <summary>An item keeps its object when it leaves the view.</summary>
    public bool dontNeedPool;

    // In the order of adding, which is not that of the indices after an insert.
    private readonly List<ScrollItem> m_scrollItemList = [];
    private readonly List<ItemObject> m_itemObjectPool = [];
    private SceneObject? m_itemTemplate;
    private FuncTab? m_funcTab;
    /// <summary>
    /// The signed coordinate from which AddItem continues, while m_totalItemHeight is the unsigned
    /// length of the content.
    /// </summary>
    private float m_curItemUsedY;
    private float m_totalItemHeight;

    public int ItemTotalNum => m_scrollItemList.Count;

    private bool isVertical => layoutType == ScrollViewLayoutType.Vertical;

    private ListAxis Line => new(isVertical ? ListView.ListViewLayoutType.TopToBottom : ListView.ListViewLayoutType.LeftToRight);

    public void SetInitData(SceneObject? template, FuncTab? funcObj)
    {
        m_funcTab = funcObj;
        if (template.Exists())
            Init(template);
        // Equal edges mean that the view has not been measured yet or had no length. Otherwise the
        // first measurement stays, since the content may be scrolled by now.
        if (m_viewRect.X == m_viewRect.Y)
            TakeViewRect();
    }

    public ScrollItem AddItem(float itemHeight, string tag = "")
    {
        if (ItemTotalNum == 0)
            m_curItemUsedY = -offset;

        // With Sign -1, offset 0, spacing 10 and lengths of 50, the first item starts at -10 and
        // ends at -60, which makes the total 70; the second starts at -70.
        var start = m_curItemUsedY + Line.Sign * spacing;
        m_curItemUsedY = start + Line.Sign * itemHeight;
        m_totalItemHeight = Line.Sign * m_curItemUsedY + spacing;
        var item = Append(ItemTotalNum, start, itemHeight, tag);
        ShowWithLength(m_totalItemHeight);
        return item;
    }

    public ScrollItem? InsertItem(int index, float itemHeight, string tag = "")
    {
        if (index > ItemTotalNum)
        {
            Log.Warning("Insert item failed! Index more than the ItemTotalNum.");
            return null;
        }

        var before = m_scrollItemList.Where(other => other.index < index).Sum(other => other.height + spacing);
        // Must come before Append, or the new item would be moved too. An index equal to the count
        // moves nothing and adds at the end.
        MoveFrom(index, itemHeight + spacing, indexChange: 1);
        var item = Append(index, Line.Sign * before, itemHeight, tag);
        ShowWithLength(GetContainerHeight() + itemHeight);
        return item;
    }

    public void RemoveItem(ScrollItem? item)
    {
        if (item is not { index: >= 0 } || !m_scrollItemList.Contains(item))
            return;

        MoveFrom(item.index + 1, -item.height - spacing, indexChange: -1);
        // Called before Detach, so that the owner can still reach the object; gameObject is null
        // here if the item had none.
        m_funcTab?.ItemRemove?.Invoke(item);
        Detach(item);
        m_scrollItemList.Remove(item);
        ShowWithLength(m_totalItemHeight);
    }

    /// <summary>Removes the item that was added last, if it is shown.</summary>
    public void RemoveItemFromBehind()
    {
        if (m_scrollItemList is [.., { gameObject: not null } last])
            RemoveItem(last);
    }

    /// <summary>Places every item again, after their lengths have changed.</summary>
    public void RefreshAllItemPos(bool bForceRefresh)
    {
        // Walks in index order, since the list's own order differs after an insert. Spacing 10 and
        // lengths of 50 and 80 give starts at distances 10 and 70 and a total of 150.
        var length = 0f;
        foreach (var item in m_scrollItemList.OrderBy(item => item.index))
        {
            item.position = new Vector3(Line.PointAt(Line.Sign * (length + spacing)), 0);
            item.gameObject?.itemObject.AnchoredPosition = item.position.AsVector2();
            item.bForceRefresh |= bForceRefresh;
            length += item.height + spacing;
        }

        m_curItemUsedY = Line.Sign * length;
        m_totalItemHeight = length;
        ShowWithLength(length);
    }

    public void ForceRefresh()
    {
        m_scrollItemList.ForEach(item => item.bForceRefresh = true);
        RefreshItemShow();
    }

    /// <summary>Removes all items, and with <paramref name="completed"/> destroys their objects too.</summary>
    public void Clear(bool completed)
    {
        // ItemRemove is not called here. The objects are hidden and become free, and unless
        // completed is set they wait in the pool for new items.
        m_scrollItemList.ForEach(Detach);
        m_scrollItemList.Clear();
        if (completed)
        {
            m_itemObjectPool.ForEach(pooled => CoreUtils.assetService?.Destroy(pooled.itemObject.Object));
            m_itemObjectPool.Clear();
        }

        m_curItemUsedY = 0;
        m_totalItemHeight = offset;
        MoveAlongAxis(0);
    }

    public ScrollItem? GetItemByIndex(int index) => m_scrollItemList.Find(item => item.index == index);

    public ScrollItem? GetItemByTag(string tag) => m_scrollItemList.Find(item => item.tag == tag);

    public SceneObject? GetTemplateObject() => m_itemTemplate;

    // The view takes presses, so that they do not reach what it stands in.
    public void OnPointerDown(PointerEvent e)
    {
    }

    public void OnPointerUp(PointerEvent e)
    {
    }

    protected override void OnStart()
    {
        // Adding an item has counted the offset already.
        if (ItemTotalNum == 0)
            m_totalItemHeight = offset;
    }

    private void Init(SceneObject template)
    {
        m_itemTemplate = template;
        var area = Get<ScrollRect>();
        Line.AllowScrolling(area);
        area?.ValueChanged.RemoveListener(OnValueChanged);
        area?.ValueChanged.AddListener(OnValueChanged);
    }

    private ScrollItem Append(int index, float start, float length, string tag)
    {
        var item = new ScrollItem { index = index, position = new Vector3(Line.PointAt(start), 0), height = length, tag = tag };
        m_scrollItemList.Add(item);
        return item;
    }

    private void MoveFrom(int firstIndex, float growth, int indexChange)
    {
        foreach (var item in m_scrollItemList.Where(item => item.index >= firstIndex))
        {
            item.index += indexChange;
            item.position += new Vector3(Line.PointAt(Line.Sign * growth), 0);
            // The index has changed, so content that ItemEnter filled by index has to be filled
            // again.
            item.bForceRefresh = true;
        }

        m_curItemUsedY += Line.Sign * growth;
        m_totalItemHeight += growth;
    }

    private void ShowWithLength(float length)
    {
        SetContainerHeight(length);
        RefreshShowRect();
        RefreshItemShow();
    }

    private void RefreshItemShow()
    {
        // Goes by index because the callbacks run inside the loop, and a foreach would throw if
        // one of them added or removed an item.
        for (var i = 0; i < m_scrollItemList.Count; i++)
        {
            var item = m_scrollItemList[i];
            var isInside = IsInShowRect(item);
            if (isInside && (item.gameObject == null || item.bForceRefresh))
            {
                Enter(item);
            }
            else if (!isInside && item.gameObject != null && !dontNeedPool)
            {
                m_funcTab?.ItemRemove?.Invoke(item);
                Detach(item);
            }
            else if (item.bForceRefresh)
            {
                // An item outside the band that keeps its object is only moved, not filled again.
                item.gameObject?.itemObject.AnchoredPosition = item.position.AsVector2();
            }

            item.bForceRefresh = false;
        }
    }

    private void Enter(ScrollItem item)
    {
        // A forced refresh keeps the item's own object; otherwise a free one is taken before a new
        // copy is made. Without a template there is none, and a later refresh tries again.
        item.gameObject ??= m_itemObjectPool.Find(static pooled => !pooled.bUsed) ?? CreateObject();
        if (item.gameObject == null)
            return;

        item.gameObject.SetItemShow(true);
        item.gameObject.itemObject.AnchoredPosition = item.position.AsVector2();
        m_funcTab?.ItemEnter?.Invoke(item);
    }

    private ItemObject? CreateObject()
    {
        if (m_itemTemplate?.Copy(listContainer?.Object).Rect() is not { } rect)
            return null;

        rect.Object.LocalScale = Vector3.One;
        // The pool holds objects in use too, told apart by bUsed, so that Clear can destroy them
        // all.
        m_itemObjectPool.Add(new ItemObject(rect));
        return m_itemObjectPool[^1];
    }

    private static void Detach(ScrollItem item)
    {
        // Hiding also clears bUsed, which lets Enter give the object to another item.
        item.gameObject?.SetItemShow(false);
        item.gameObject = null;
    }
}
