namespace Client;

/// <summary>How far the scene object of a map entity has come.</summary>
public enum LandObjLoadStatus
{
    /// <summary>Not wanted yet, or to be built again.</summary>
    None,
    Loading,

    /// <summary>Placed. A march that was taken off the map has this without an object, so that nothing loads it.</summary>
    Loaded,

    /// <summary>The entity has left the registry; whoever still holds its data must let go.</summary>
    Removed,
}
