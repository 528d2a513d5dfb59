namespace Client;

public partial class ListView
{
    private bool mIsUpdateItemSize;
    private int mUpdateItemSizeIndex;
    private float mUpdateItemSizeBeginSize;
    private float mUpdateItemSizeTime;
    private Action? mUpdateItemSizeCallback;

    /// <summary>Adds an item before that of an index, or at the end. The owner's data must have it already.</summary>
    public void Insert(int index)
    {
        if (index < 0 || index > _items.Count)
            return;

        var item = new ListItem();
        Describe(item, index, index == 0 ? _axis.Sign * offset : _items[index - 1].endPos + _axis.Sign * spacing);
        MoveFrom(index, item.Length + (_items.Count > 0 ? spacing : 0), indexChange: 1);
        _items.Insert(index, item);
        ShowItems(index, force: false);
    }

    /// <summary>Removes an item. The owner's data must have lost it already: the items behind it are filled again.</summary>
    public void RemoveAt(int index)
    {
        if (GetItemByIndex(index) is not { } item)
            return;

        RecycleItem(item);
        _items.RemoveAt(index);
        MoveFrom(index, -item.Length - (_items.Count > 0 ? spacing : 0), indexChange: -1);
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

        mIsUpdateItemSize = true;
        mUpdateItemSizeIndex = index;
        mUpdateItemSizeBeginSize = item.Length;
        mUpdateItemSizeTime = duration;
        mUpdateItemSizeCallback = endCallback;
    }

    /// <summary>Ends a running size animation now and calls its callback.</summary>
    public void UpdateItemSizeEnd()
    {
        if (!mIsUpdateItemSize)
            return;

        var callback = mUpdateItemSizeCallback;
        mIsUpdateItemSize = false;
        mUpdateItemSizeCallback = null;
        callback?.Invoke();
    }

    private void AdvanceSizeAnimation()
    {
        if (!mIsUpdateItemSize)
            return;

        mUpdateItemSizeTime -= Time.Delta;
        if (GetItemByIndex(mUpdateItemSizeIndex) is { } item && item.HasGameObject())
            UpdateItemSize(item.index, mUpdateItemSizeBeginSize * _axis.Along(item.go.LocalScale.AsVector2()));

        // Also for an item that has been scrolled away: its owner waits to delete it.
        if (mUpdateItemSizeTime <= 0)
            UpdateItemSizeEnd();
    }

    private void Resize(ListItem item, float size)
    {
        // Filling the item may have taken it out of the list.
        if (GetItemByIndex(item.index) != item)
            return;

        var growth = size - item.Length;
        item.endPos = item.startPos + _axis.Sign * size;
        MoveFrom(item.index + 1, growth, indexChange: 0);
        ShowItems(item.index + 1, force: false);
    }

    /// <summary>Lengthens the list at an item, which moves on with all behind it.</summary>
    private void MoveFrom(int first, float growth, int indexChange)
    {
        SetTotalSize(totalSize + growth);
        for (var i = first; i < _items.Count; i++)
        {
            var item = _items[i];
            item.index += indexChange;
            item.startPos += _axis.Sign * growth;
            item.endPos += _axis.Sign * growth;
            _axis.Place(item.go, item.startPos);
        }
    }
}
