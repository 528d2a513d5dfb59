/*
 * Create finds the building's scene object, asks MarchesIn for the marches, and registers one HUD
 * for each, fanned out by a configured step. Each HUD is filled by Fill in its init callback, from
 * the army captured when it was created. The view is chosen by whether the march has a deputy
 * hero, and Fill tells the two apart by their type. Close takes down all the panels together.
 */
namespace Client;

/// <summary>The panels over a building that is held: one for each of the player's marches inside, as it was at that moment.</summary>
public sealed class LongTouchBuildingTroopsHudView
{
    private const float NearestDxf = 500, FarthestDxf = 3000;

    private static readonly Vector2 s_firstOffset = new(0, 150);

    /// <summary>
    /// Create only adds to this list and Close empties it, so Close belongs between two calls of
    /// Create.
    /// </summary>
    private readonly List<HUDUI> m_huds = [];

    /// <summary>0 while there are no panels.</summary>
    public long TouchBuildingId { get; private set; }

    /// <summary>The player's marches that gather or stand guard there, in the order of their slots.</summary>
    public static List<ArmyLandObjData> MarchesIn(long buildingId) => [.. Proxy<TroopProxy>().GetPlayerArmys()
        .Where(army => army.marchTargetId == buildingId
            && TroopHelp.IsHaveAnyState(army.armyStatus, ArmyStatus.GARRISONING | ArmyStatus.COLLECTING))
        .OrderBy(army => army.armyIndex)];

    public void Create(long buildingId)
    {
        // The panels hang on the building's scene object, so a building that is not drawn gets
        // none.
        if (TroopHelp.GetLandObjData(buildingId)?.gameobject.OrNull() is not { } building)
            return;

        var step = new Vector2(Data.Config.troopsInfoDeviation[0], Data.Config.troopsInfoDeviation[1]);
        foreach (var (index, army) in MarchesIn(buildingId).Index())
        {
            TouchBuildingId = buildingId;
            // The asset and the view type must belong together, because Fill chooses its branch by
            // the view that was made.
            var (asset, view) = army.deputyHeroId == 0
                ? (UI_Pop_WorldArmyCmdView.VIEW_NAME, typeof(UI_Pop_WorldArmyCmdView))
                : (UI_Pop_WorldGatheringForcesView.VIEW_NAME, typeof(UI_Pop_WorldGatheringForcesView));
            var hud = HUDUI.Register(asset, view, HUDLayer.world_fighttroop, building);
            // The order is set by hand below: each later panel gets a lower one, 0, -1, -2, in
            // step with its offset.
            hud.autoSorting = false;
            // With a step of (10, 20) the panels sit at (0, 150), (10, 170) and (20, 190).
            m_huds.Add(hud.SetSortingOrder(-index).SetCameraLodDist(NearestDxf, FarthestDxf).SetPosOffset(s_firstOffset + (index * step))
                .SetInitCallback(shown => Fill(shown, army)).Show());
        }
    }

    public void Close()
    {
        m_huds.ForEach(hud => hud.Close());
        m_huds.Clear();
    }

    private static void Fill(HUDUI hud, ArmyLandObjData army)
    {
        // The object id keeps the names of panels that share an asset apart.
        hud.uiObj!.Name = $"{hud.assetName}_BuildingTroops_{army.objectId}";
        var (name, count) = (TroopNames.OfOwner(army), ClientUtils.FormatComma(army.armyCount));
        if (hud.gameView is UI_Pop_WorldGatheringForcesView pair)
        {
            ShowHero(pair.m_UI_Model_CaptainHead, army.mainHeroId);
            // ShowHero fills the head and also tells whether there was a hero to show, so an
            // unknown deputy leaves no empty head behind.
            pair.m_UI_SubCaptain.SetVisible(ShowHero(pair.m_UI_SubCaptain, army.deputyHeroId));
            (pair.m_lbl_playerName_LanguageText.text, pair.m_lbl_count_LanguageText.text) = (name, count);
            HUDHelp.SetBloodProgress(pair.m_pb_Hp_GameSlider, pair.m_img_Fill_PolygonImage, army.armyCountMax, army.armyCount);
        }
        else if (hud.gameView is UI_Pop_WorldArmyCmdView single)
        {
            ShowHero(single.m_UI_Model_CaptainHead, army.mainHeroId);
            (single.m_lbl_playerName_LanguageText.text, single.m_lbl_count_LanguageText.text) = (name, count);
            HUDHelp.SetBloodProgress(single.m_pl_sd_GameSlider_GameSlider, single.m_img_Fill_PolygonImage, army.armyCountMax,
                army.armyCount);
            // This view has more parts than a held building needs: the head is set to height 0,
            // and the deputy, time, AP and command buttons are hidden.
            single.m_pl_head.AnchoredPosition = single.m_pl_head.AnchoredPosition with { Y = 0 };
            single.m_pl_subCaptain_Animator.SetVisible(false);
            single.m_pl_time_CanvasGroup.SetVisible(false);
            single.m_pl_ap.SetVisible(false);
            single.m_UI_Item_CMDBtns.SetVisible(false);
        }
    }

    /// <summary>
    /// Returns false and leaves the head as it was if HeroProxy does not have the hero.
    /// </summary>
    private static bool ShowHero(UI_Model_CaptainHead_SubView head, int heroId)
    {
        if (Proxy<HeroProxy>().GetHeroByID(heroId) is not { } hero)
            return false;

        head.SetHero(hero, true);
        return true;
    }
}
