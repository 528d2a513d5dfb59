/*
 * Tap plays the sound and then splits: marches go to ClickTroopByObjectId, other objects open a
 * pop-up by family. Two quick taps on own marches make MarchSelection select a group, and each
 * march of the group then shows its panel. Taps on other objects, or on marches of other players
 * except transports, dissolve that group.
 */
namespace Client;

/// <summary>What a tap on an object of the map does: it sounds, and opens the object's pop-up or selects the march.</summary>
internal sealed class MapTaps(MarchSelection selection)
{
    private const double DoubleTapSeconds = 0.4;

    /// <summary>
    /// Starts at minus infinity so that the first tap is never taken for the second of a pair.
    /// </summary>
    private double m_lastClickFormationTime = double.NegativeInfinity;

    /// <summary>The menu of a building is open, and the next march that is tapped gets no buttons beside it.</summary>
    public bool IsClickCityBuilding { get; set; }

    public void Tap(MapHit hit)
    {
        PlayClickMapObjectSound(hit);
        if (hit.IsMarch)
        {
            ClickTroopByObjectId(hit.Id);
            return;
        }

        // A tap on open ground leaves a group selected by double tap as it is; only an object
        // dissolves it here.
        if (!hit.IsGround)
            selection.RemoveDoubleClickTroop();

        // The families are tried first, and the alliance's buildings are recognised by object type
        // in the last arm. A target that fits no arm opens nothing here.
        switch (hit.Target)
        {
            case { Family: MapFamily.Pass or MapFamily.HolySite }:
                UI.s_WorldObjectInfoBuild.Show(hit.Id);
                break;
            case { Family: MapFamily.Rune }:
                UI.s_pop_WorldTunes.Show(hit.Id);
                break;
            case { Family: MapFamily.Mine or MapFamily.Sight } site:
                Proxy<RssProxy>().OpenUI(LandObjUtil.GetPrefabLogicName(site.objectType, hit.Id));
                break;
            case { Family: MapFamily.Monster or MapFamily.Fort } monster:
                Proxy<RssProxy>().OpenMonsterUI(LandObjUtil.GetPrefabLogicName(monster.objectType, hit.Id));
                break;
            case { } building when TroopHelp.GetIsGuildType(building.objectType):
                UI.s_AllianceBuildInfoTip.Show(hit.Id);
                break;
        }
    }

    private static void PlayClickMapObjectSound(MapHit hit)
    {
        // Cities are left out of the sound here, and so is an object without a scene object, which
        // the call needs.
        if (hit.Target is { } data and not CastleLandObjData && data.gameobject.Exists())
        {
            AudioManager.Instance.PlayClickMapObjectSoundByType(
                data.objectType, data.gameobject, data is ArmyLandObjData { isPlayerHave: true });
        }
    }

    private void ClickTroopByObjectId(long id)
    {
        if (GuideManager.Instance.IsGuideFightSecondBarbarian || TroopHelp.GetLandObjData(id) is not { } march)
            return;

        // Another player's transport ends the tap at once: no panel opens, and both the group and
        // IsClickCityBuilding stay as they are.
        if (TroopDataHelp.GetPlayerRid(march) == Proxy<PlayerProxy>().Rid)
            TapOwn(id);
        else if (march.objectType == RssType.Transport)
            return;
        else
            selection.RemoveDoubleClickTroop();

        // Read after TapOwn, which may just have made the group. Buttons go only to the march that
        // is CurSelectTroopId, so one panel at most has them.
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
        // With taps at 10.0 and 10.3 seconds the gap of 0.3 is below 0.4, and the second selects
        // the group. At 10.5 it would count as a new single tap, which calls RemoveMultMoveLine
        // instead. Further quick taps change nothing while the group is already selected.
        if (Time.RealNow - m_lastClickFormationTime >= DoubleTapSeconds)
            selection.RemoveMultMoveLine(isCleanData: false);
        else if (!selection.IsDoubleClick)
            selection.DoubleClickFormation(id);

        m_lastClickFormationTime = Time.RealNow;
    }
}
