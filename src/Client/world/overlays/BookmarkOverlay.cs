/*
 * Puts a pin on the map for each bookmark, keyed by its markerIndex, and dresses it from the row
 * of its markerId.
 */
namespace Client;

/// <summary>The player's own bookmarks.</summary>
internal sealed class BookmarkOverlay : MapOverlay
{
    private const string Pin = "book_lod3";

    protected override bool IgnoresFog => true;

    protected override IEnumerable<Icon> List() =>
        Proxy<MapMarkerProxy>().GetOwnerMapMarkers().Values.Select(marker => new Icon(marker.markerIndex, Pin, Pin, marker.pos));

    protected override void Dress(long id, SceneObject made)
    {
        // A bookmark that is gone looks for row 0; without a row the pin stays undressed.
        if (Data.Find<MapMarkerTypeDefine>(Proxy<MapMarkerProxy>().GetOwnerMapMarkerById(id)?.markerId ?? 0) is { } row)
            AllianceMarkers.Dress(made, row);
    }
}
