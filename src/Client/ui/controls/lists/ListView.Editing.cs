namespace Client;

public partial class ListView
{
    private bool m_isUpdateItemSize;
    private int m_updateItemSizeIndex;
    private float m_updateItemSizeBeginSize;
    private float m_updateItemSizeTime;
    private Action? m_updateItemSizeCallback;

    /// <summary>Adds an item before that of an index, or at the end. The owner's data must have it already.</summary>
    public void Insert(int index)
    {
        if (index < 0 || index > m_items.Count)
            return;

        var item = new ListItem();
        Describe(item, index, index == 0 ? m_axis.Sign * offset : m_items[index - 1].endPos + m_axis.Sign * spacing);
        MoveFrom(index, item.Length + (m_items.Count > 0 ? spacing : 0), indexChange: 1);
        m_items.Insert(index, item);
        ShowItems(index, force: false);
    }

    /// <summary>Removes an item. The owner's data must have lost it already: the items behind it are filled again.</summary>
    public void RemoveAt(int index)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        RecycleItem(item);
        m_items.RemoveAt(index);
        MoveFrom(index, -item.Length - (m_items.Count > 0 ? spacing : 0), indexChange: -1);
        ShowItems(index, force: true);
    }

    /// <summary>Fills an item again, measures it again and moves those behind it.</summary>
    public void RefreshItem(int index)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        ShowItem(item, force: true);
        Resize(item, GetItemSize(item));
    }

    public void UpdateItemSize(int index, float size)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        ShowItem(item, force: false);
        Resize(item, size);
    }

    /// <summary>Has an item's length follow the scale of its object for a while. A running one loses its callback.</summary>
    public void UpdateItemSizeByScale(int index, float duration, Action? endCallback = null)
    {
        if (duration <= 0 || GetItemByIndex(index) is not { } item)
            return;

        m_isUpdateItemSize = true;
        m_updateItemSizeIndex = index;
        m_updateItemSizeBeginSize = item.Length;
        m_updateItemSizeTime = duration;
        m_updateItemSizeCallback = endCallback;
    }

    /// <summary>Ends a running size animation now and calls its callback.</summary>
    public void UpdateItemSizeEnd()
    {
        if (!m_isUpdateItemSize)
            return;

        var callback = m_updateItemSizeCallback;
        m_isUpdateItemSize = false;
        m_updateItemSizeCallback = null;
        callback?.Invoke();
    }

    private void AdvanceSizeAnimation()
    {
        if (!m_isUpdateItemSize)
            return;

        m_updateItemSizeTime -= Time.Delta;
        if (GetItemByIndex(m_updateItemSizeIndex) is { } item && item.HasGameObject())
            UpdateItemSize(item.index, m_updateItemSizeBeginSize * m_axis.Along(item.go.LocalScale.AsVector2()));

        // Also for an item that has been scrolled away: its owner waits to delete it.
        if (m_updateItemSizeTime <= 0)
            UpdateItemSizeEnd();
    }

    private void Resize(ListItem item, float size)
    {
        // Filling the item may have taken it out of the list.
        if (GetItemByIndex(item.index) != item)
            return;

        var growth = size - item.Length;
        item.endPos = item.startPos + m_axis.Sign * size;
        MoveFrom(item.index + 1, growth, indexChange: 0);

        // What turns out longer above the text that the player reads must not push that away.
        if (m_axis.Sign * (item.startPos + GetContainerPos()) < 0)
        {
            Shift(-m_axis.Sign * growth);
            SetViewRect(pos - m_axis.Sign * growth);
        }

        ShowItems(item.index + 1, force: false);
    }

    /// <summary>Lengthens the list at an item, which moves on with all behind it.</summary>
    private void MoveFrom(int first, float growth, int indexChange)
    {
        SetTotalSize(totalSize + growth);
        for (var i = first; i < m_items.Count; i++)
        {
            var item = m_items[i];
            item.index += indexChange;
            item.startPos += m_axis.Sign * growth;
            item.endPos += m_axis.Sign * growth;
            m_axis.Place(item.go, item.startPos);
        }
    }
}
