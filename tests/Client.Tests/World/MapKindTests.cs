/*
 * Walks through all resource kinds and collects those lacking a table row, labels or a tap sound,
 * so that a newly added enum value without its entries fails here.
 */
namespace Client.Tests;

public class MapKindTests
{
    [Fact]
    public void Every_kind_has_its_row_and_what_players_see_and_hear_of_it()
    {
        var kinds = Enum.GetValues<RssType>().Except([RssType.None]).Select(type => (Type: type, Row: MapKind.Of(type))).ToList();
        var onMap = kinds.FindAll(kind => kind.Row.Node != null);

        // The offenders are turned into text, so a failure names them.
        Assert.Empty(kinds.Where(kind => kind.Row.Family == MapFamily.None).Select(kind => $"{kind.Type} has no row"));
        Assert.Empty(onMap.Where(kind => TinyHudTable.Of(kind.Type) == null).Select(kind => $"{kind.Type} has no labels"));
        Assert.Empty(onMap.Where(kind => kind.Row is { Sound: AudioEvent.None, Family: not MapFamily.City })
            .Select(kind => $"{kind.Type} makes no sound when it is tapped"));
    }
}
