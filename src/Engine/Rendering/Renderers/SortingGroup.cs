namespace Engine;

/// <summary>Sorts everything transparent on and below its object as one thing. Inside, the members' own layers and orders count.</summary>
public sealed class SortingGroup : Sortable
{
    /// <summary>Its number in the draw list that met it last.</summary>
    internal int NumberInList { get; set; }

    protected override void OnRunningChanged() => Object.ForgetAncestors();
}
