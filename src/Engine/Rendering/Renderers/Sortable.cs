using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A component with a place in the drawing order: what is drawn, and the groups that are sorted as one.</summary>
public abstract class Sortable : Component
{
    private const int Stale = 0;

    private string _sortingLayer = SortingLayers.Default;
    private int _sortingOrder;
    private int _layersVersion = Stale;
    private uint _rank;
    private SortingGroup? _group;

    /// <summary>One of the <see cref="SortingLayers"/>.</summary>
    public string SortingLayer
    {
        get => _sortingLayer;
        set => (_sortingLayer, _layersVersion) = (value, Stale);
    }

    /// <summary>Higher orders are drawn later within the layer. It counts from -32768 to 32767.</summary>
    public int SortingOrder
    {
        get => _sortingOrder;
        set => (_sortingOrder, _layersVersion) = (value, value == _sortingOrder ? _layersVersion : Stale);
    }

    internal uint Rank => _rank;

    /// <summary>The nearest running group that it lies in.</summary>
    internal SortingGroup? Group => _group;

    /// <summary>Brings <see cref="Rank"/> and <see cref="Group"/> up to date.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void RefreshSorting()
    {
        if (_layersVersion != SortingLayers.Version)
            FindPlace();
    }

    internal override void ForgetAncestors() => _layersVersion = Stale;

    private void FindPlace()
    {
        _layersVersion = SortingLayers.Version;
        _rank = SortKey.Rank(_sortingLayer, _sortingOrder);
        _group = null;
        for (var node = this is SortingGroup ? Object.Parent : Object; node != null && _group == null; node = node.Parent)
            _group = node.Get<SortingGroup>() is { IsRunning: true } group ? group : null;
    }
}
