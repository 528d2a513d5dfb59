/*
 * Turns touches into movements of the city model. A touch that begins near the model stores a grip
 * and stops the map from being dragged; moves then carry the model along, and the end clears the
 * grip and either closes the window or checks the place. Touches and the edge of the screen both
 * move the model through SetCityModelPos, which keeps the map's blocking data and the shown
 * coordinates in step.
 */
namespace Client;

// A touch near the model drags it, any other drags the map, and a tap gives up.
public sealed partial class UI_Pop_MoveCityMediator
{
    private const int PlaceText = 300032;
    private const float GripRadius = 6, TapPixels = 5;

    private static readonly Vector2 s_screenMargin = new(0.05f, 0.04f);

    private Vector2? m_touchPos;

    /// <summary>From the ground under the touch to the model, while that is dragged.</summary>
    private Vector3? m_grip;

    private (int X, int Y)? m_gridPos;

    private static Vector3 GroundAt(Vector2 pixel) => World.GetTouchTerrainPos(World.GetCamera(), pixel.X, pixel.Y);

    private void OnTouchBegan(int x, int y)
    {
        m_touchPos = new Vector2(x, y);
        var grip = m_ghost.Position - GroundAt(m_touchPos.Value);
        // The touch is remembered even when it misses the model, so that its end can still count
        // as a tap.
        if (grip.Length() >= GripRadius)
            return;

        m_grip = grip;
        World.SetCanDrag(false);
        view.m_pl_pos.SetVisible(false);
    }

    private void OnTouchMoved(int x, int y)
    {
        // Adding the grip keeps the model from jumping to the finger.
        if (m_grip is { } grip)
            SetCityModelPos(GroundAt(new Vector2(x, y)) + grip);
    }

    private void OnTouchEnded(int x, int y)
    {
        if (m_touchPos is not { } start)
            return;

        (m_touchPos, m_grip) = (null, null);
        World.SetCanDrag(true);
        view.m_pl_pos.SetVisible(true);
        // Only start and end are compared: 4 pixels apart closes the window, 5 checks the place.
        if (Vector2.Distance(start, new Vector2(x, y)) < TapPixels)
            Close();
        else
            CheckCanTeleport(isRelease: true);
    }

    /// <summary>The edge of the screen pushes the model along.</summary>
    private void CheckCityPos()
    {
        var seen = World.GetCamera().WorldToViewportPoint(m_ghost.Position);
        var point = new Vector2(seen.X, seen.Y);
        // The viewport runs from 0 to 1, so an x of 0.98 is pulled back to 0.95 and then scaled to
        // pixels.
        if (Vector2.Clamp(point, s_screenMargin, Vector2.One - s_screenMargin) is var inside && inside != point)
            SetCityModelPos(GroundAt(inside * World.GetCamera().PixelSize));
    }

    private void SetCityModelPos(Vector3 pos)
    {
        m_ghost.MoveTo(pos);
        Map.SetGuildCreateBuildPos(pos, m_cityRadiusCollide);
        Map.CheckAllBlockOnlyData();
        // The model follows every call, but label and sound wait for a new cell.
        if (PosHelper.ClientUnitToClientPos(pos) is var cell && cell == m_gridPos)
            return;

        m_gridPos = cell;
        view.m_pl_pos.m_lbl_position_LanguageText.Set(PlaceText, cell.x, cell.y);
        if (m_grip != null)
            AudioManager.Instance.PlaySound(AudioEvent.MapBuildingDragMove);
    }
}
