namespace Client;

/// <summary>What a tap on an object of the map does: it sounds, and opens the object's pop-up or selects the march.</summary>
internal sealed class MapTaps(MarchSelection selection)
{
    private const double DoubleTapSeconds = 0.4;

    private double m_lastClickFormationTime = double.NegativeInfinity;

    /// <summary>The menu of a building is open, and the next march that is tapped gets no buttons beside it.</summary>
    public bool IsClickCityBuilding { get; set; }

    public void Tap(MapHit hit)
    {
        PlayClickMapObjectSound(hit);
        if (hit.Kind == MapHitKind.March)
        {
            ClickTroopByObjectId(hit.Id);
            return;
        }

        if (!hit.IsGround)
            selection.RemoveDoubleClickTroop();

        switch (hit.Kind)
        {
            case MapHitKind.Stronghold:
                UI.s_WorldObjectInfoBuild.Show(hit.Id);
                break;
            case MapHitKind.AllianceBuilding:
                UI.s_AllianceBuildInfoTip.Show(hit.Id);
                break;
            case MapHitKind.Rune:
                UI.s_pop_WorldTunes.Show(hit.Id);
                break;
            case MapHitKind.RssItem:
                Proxy<RssProxy>().OpenUI(hit.ParentName);
                break;
            case MapHitKind.Fort or MapHitKind.Monster:
                Proxy<RssProxy>().OpenMonsterUI(hit.Kind == MapHitKind.Fort ? hit.ParentName : hit.ColliderName);
                break;
        }
    }

    private static void PlayClickMapObjectSound(MapHit hit)
    {
        if (hit.Kind is not (MapHitKind.OwnCity or MapHitKind.OtherCity) && hit.Target is { } data && data.gameobject.Exists())
        {
            AudioManager.Instance.PlayClickMapObjectSoundByType(
                data.objectType, data.gameobject, data is ArmyLandObjData { isPlayerHave: true });
        }
    }

    private void ClickTroopByObjectId(long id)
    {
        if (GuideManager.Instance.IsGuideFightSecondBarbarian || TroopHelp.GetLandObjData(id) is not { } march)
            return;

        if (TroopDataHelp.GetPlayerRid(march) == Proxy<PlayerProxy>().Rid)
            TapOwn(id);
        else if (march.objectType == RssType.Transport)
            return;
        else
            selection.RemoveDoubleClickTroop();

        if (selection.IsDoubleClick)
        {
            foreach (var other in selection.Group)
                MarchSelection.ShowHud(other, hasButtons: other == Proxy<TroopProxy>().CurSelectTroopId);

            return;
        }

        MarchSelection.ShowHud(id, hasButtons: !IsClickCityBuilding);
        IsClickCityBuilding = false;
    }

    private void TapOwn(long id)
    {
        if (Time.RealNow - m_lastClickFormationTime >= DoubleTapSeconds)
            selection.RemoveMultMoveLine(isCleanData: false);
        else if (!selection.IsDoubleClick)
            selection.DoubleClickFormation(id);

        m_lastClickFormationTime = Time.RealNow;
    }
}
