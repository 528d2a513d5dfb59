namespace Engine;

/// <summary>Follows an object's placement as it changes; a layout rectangle keeps its anchored position in step this way.</summary>
internal interface ITransformWatcher
{
    /// <summary>The object's own position, rotation or scale was set to another value.</summary>
    void LocalChanged();

    /// <summary>The world matrix has become stale. Not told again until somebody has read it.</summary>
    void WorldInvalidated();
}
