/*
 * Keeps the alliance's bookmarks on the map in step with the proxy and the camera. Each
 * CheckUpdateLodDistance first takes down those that were deleted or left the view, then puts up
 * those that came into it. The pins in m_models are the record of what is up, and rings and
 * bubbles follow them. Clear takes everything down.
 */
namespace Client;

/// <summary>The alliance's bookmarks near the view: a ring on the ground, a pin, and the description in a bubble.</summary>
internal sealed class AllianceMarkers
{
    /// <summary>In screens, on every side.</summary>
    private const float Border = 1;

    private readonly LoadedObjects<long> m_effects = new(), m_models = new();
    /// <summary>
    /// Holds only bookmarks that have a description.
    /// </summary>
    private readonly Dictionary<long, HUDUI> m_labels = [];

    /// <summary>Gives a pin the picture of its kind of bookmark.</summary>
    public static void Dress(SceneObject pin, MapMarkerTypeDefine row) =>
        ClientUtils.LoadSprite(pin.Find("icon")!.Get<SpriteRenderer>()!, row.iconImg);

    public void CheckUpdateLodDistance()
    {
        var markers = Proxy<MapMarkerProxy>().GetGuildMapMarkers();
        foreach (var type in m_models.Keys)
        {
            if (!markers.TryGetValue(type, out var marker) || !IsLodVisible(marker.pos))
                Remove(type);
        }

        if (markers.Count == 0)
            return;

        foreach (var (type, marker) in markers)
        {
            // A bookmark that is already up is left alone, so Remove must come first if it is to
            // be built anew. The check uses the dictionary's key while Show stores under row.id,
            // so the two must be equal.
            if (!m_models.Contains(type) && IsLodVisible(marker.pos) && Data.Find<MapMarkerTypeDefine>(marker.markerId) is { } row)
                Show(marker, row);
        }
    }

    /// <summary>
    /// Does no harm to a bookmark without a bubble, since the label is closed only if one was
    /// stored.
    /// </summary>
    public void Remove(long type)
    {
        m_effects.Remove(type);
        m_models.Remove(type);
        if (m_labels.Remove(type, out var label))
            label.Close(isForceClose: true);
    }

    public void Clear()
    {
        foreach (var type in m_models.Keys)
            Remove(type);
    }

    /// <summary>
    /// The border adds a screen on each side, so bookmarks are ready in an area three screens wide
    /// and high before they scroll into sight.
    /// </summary>
    private static bool IsLodVisible(Vector2 pos) => Common.IsInViewPort2D(WorldMainCamera.Instance?.GetCamera(), pos.X, pos.Y, Border);

    private void Show(MapMarkerCoord marker, MapMarkerTypeDefine row)
    {
        var (place, camera) = (PosHelper.UnitV2ToClientUnitV3(marker.pos), WorldMainCamera.Instance!);
        // The pin and the ring arrive through callbacks, and are placed and coloured there, once
        // they exist.
        m_models.Load(row.id, row.modelId, model => Dress(Stand(model), row));
        m_effects.Load(row.id, row.effectShow, effect =>
            Stand(effect).Get<ChangeColorHelper>()!.SetColor(Color.TryParse(row.effectColor, out var color) ? color : Color.White));
        // Without a description there is a pin and a ring but no bubble.
        if (marker.description == "")
            return;

        m_labels[row.id] = HUDUI.Register(UI_Pop_Book_SubView.VIEW_NAME, place, HUDLayer.world)
            .SetCameraLodDist(camera.getCameraDxf("map_tactical"), camera.getCameraDxf("limit_max"))
            .SetInitCallback(label =>
            {
                label.uiObj!.Name = $"MapMarker_UI_{row.id}";
                label.uiObj.ViewAs<UI_Pop_Book_SubView>().SetDescription(marker.description);
            }).Show();

        SceneObject Stand(SceneObject made)
        {
            made.SetParent(Scene.Find("SceneObject/land_root"));
            made.Position = place;
            return made;
        }
    }
}
