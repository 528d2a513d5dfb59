namespace Client;

/// <summary>
/// What one notice about entities has changed. The collections are themselves the bodies that announce it, and are reused.
/// </summary>
internal sealed class SyncBatch
{
    /// <summary>The entities that the notice has added, or removed.</summary>
    public readonly List<LandObjDataBase> Objects = [];

    /// <summary>Those of the removed that claimed land.</summary>
    public readonly List<LandObjDataBase> LostTerritories = [];

    /// <summary>The ids of entities whose marks, territory and approaching marches must be drawn anew.</summary>
    public readonly HashSet<long> Huds = [], Territories = [], Lines = [];

    /// <summary>The players whose cities have been described since the view's last update.</summary>
    public readonly HashSet<long> CityOwners = [];

    /// <summary>A city has another alliance, so marches and their lines are coloured anew, once for the whole notice.</summary>
    public bool HasChangedSides { get; set; }

    public void BeginChanges()
    {
        Huds.Clear();
        Territories.Clear();
    }

    public void BeginRemovals()
    {
        Objects.Clear();
        LostTerritories.Clear();
    }

    public void AnnounceAdditions()
    {
        Announce(CmdConstant.LandObjAdd, Objects);
        AnnounceHudsAndTerritories();
        Announce(CmdConstant.OnAoiLineUpdate, Lines);
        AnnounceCityOwners();
    }

    public void AnnounceUpdates()
    {
        Announce(CmdConstant.LandObjHUDUpdate, Huds);
        Announce(CmdConstant.OnAoiLineUpdate, Lines);
        Announce(CmdConstant.LandObjTerritoryUpdate, Territories);
        AnnounceCityOwners();
    }

    public void AnnounceHudsAndTerritories()
    {
        Announce(CmdConstant.LandObjHUDUpdate, Huds);
        Announce(CmdConstant.LandObjTerritoryUpdate, Territories);
    }

    public void AnnounceRemovals()
    {
        Announce(CmdConstant.LandObjTerritoryRemove, LostTerritories);
        Announce(CmdConstant.LandObjRemove, Objects);
    }

    public void EndChanges()
    {
        if (!HasChangedSides)
            return;

        HasChangedSides = false;
        WorldMapLogicMgr.Instance.TroopMgr?.UpdateAllFormationColor();
        Notify(CmdConstant.OnAoiLineUpdateAll);
    }

    private static void Announce<T>(Note<List<T>> name, List<T> changes)
    {
        if (changes.Count > 0)
            Notify(name, changes);
    }

    private static void Announce<T>(Note<HashSet<T>> name, HashSet<T> changes)
    {
        if (changes.Count > 0)
            Notify(name, changes);
    }

    private void AnnounceCityOwners()
    {
        foreach (var owner in CityOwners.ToArray())
            Notify(CmdConstant.CityCitybuffChange, owner);
    }
}
