/*
 * Lists two sorts of icon under one id space: cities by the member's player id, resource centres
 * by their entity id. IsWanted and Dress therefore look the id up again to tell which sort they
 * have.
 */
namespace Client;

/// <summary>The allies' cities that the server does not show at this zoom, and the alliance's resource centres.</summary>
internal sealed class AllianceOverlay : MapOverlay
{
    private const string City = "city_lod3";

    protected override IEnumerable<Icon> List()
    {
        var (places, player) = (Proxy<MinimapProxy>(), Proxy<PlayerProxy>());
        // Without an alliance no city is listed, and the player's own is left out.
        foreach (var (id, place) in places.MemberPos.Where(member => player.GuildId != 0 && member.Key != player.Rid))
            yield return new Icon(id, City, "Lod3_GuildCity", place.XZ());

        foreach (var (id, place) in places.AllianceBuildingPos)
        {
            if (TroopHelp.GetLandObjData(id) is { Family: MapFamily.AllianceMine } mine)
                yield return new Icon(id, TinyHudTable.IconOf(mine.objectType), "Lod3_GuildBuilding", place.XZ());
        }
    }

    /// <summary>
    /// An id that is no member's, such as a resource centre's, passes; a member's passes only while
    /// the city's entity is not registered.
    /// </summary>
    protected override bool IsWanted(long id) =>
        Proxy<AllianceProxy>().GetGuildMember(id) is not { } member || !Proxy<LandObjNodeProxy>().ContainsId((long)member.CityObjectIndex);

    protected override void Dress(long id, SceneObject made)
    {
        var color = id == Proxy<AllianceProxy>().GetGuildMasterId() ? RS.purple : RS.blue;
        if (Proxy<MinimapProxy>().MemberPos.ContainsKey(id))
            made.Get<ChangeColorHelper>()!.SetColor(color, RS.Lod3IconColorIndex(color));
    }
}
