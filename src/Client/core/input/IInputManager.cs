namespace Client;

/// <summary>A press or release on a scene object: the screen point, the name of the object's parent, and that of its collider.</summary>
public delegate void SceneTouchHandler(int x, int y, string objectId, string colliderName);

/// <summary>Turns touches that no window takes into events for the map and the city. Points are pixels from the bottom left.</summary>
public interface IInputManager : IModule
{
    bool IsTouchedUI();

    /// <summary>Whether a widget lies under the pointer now, wherever it was pressed.</summary>
    bool IsOverWidget();

    /// <summary>Whether any of these objects lies under the pointer.</summary>
    bool IsTouchUIGiven(IEnumerable<SceneObject?> objects);

    /// <summary>Names the panels whose content does not count as UI.</summary>
    void SetIgnoreUITouchPanels(string[] panelNames);

    /// <summary>The real fingers; the two that the wheel plays are left out.</summary>
    int GetTouchCount();

    void AddTouch2DEvent(Action<int, int>? begin, Action<int, int>? move, Action<int, int>? end);

    void RemoveTouch2DEvent(Action<int, int>? begin, Action<int, int>? move, Action<int, int>? end);

    /// <param name="zoomed">Gets the centre between the fingers, and their first distance divided by that of the previous step.</param>
    void SetTouchZoomEvent(Action<int, int>? zoomBegin, Action<int, int, float>? zoomed);

    /// <param name="check">A tap: the release has hit the object that was pressed.</param>
    void SetTouch3DEvent(SceneTouchHandler? began, SceneTouchHandler? check, SceneTouchHandler? ended, SceneTouchHandler? releaseOutside);

    /// <summary>All scene objects at a screen point. The index is that of the one that stands highest, or -1.</summary>
    List<RayHit> RayCashHit3D(int x, int y, out int index);

    bool IsIgnoreToucheTerrain();

    /// <summary>Tells the terrain to ignore the current touch, until its release.</summary>
    void SetIgnoreTouchTerrain(bool ignore);
}
