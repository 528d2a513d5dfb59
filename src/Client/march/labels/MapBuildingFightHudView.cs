/*
 * Shows the fight panel over a place that does not move, and follows whoever defends it. Create
 * registers the HUD, and Dress fills it with an empty head and a full bar until the defenders are
 * known. The update callback then re-attaches the panel to the building's current scene object,
 * retries the heads while they are still due, and refreshes rage and soldiers. Defenders is looked
 * up anew on each use, since the army in a mine can change or be missing.
 */
namespace Client;

/// <summary>The fight panel over a building or a mine: the heads, the soldiers and the rage of its defenders.</summary>
public sealed class MapBuildingFightHudView : FightUiHudView
{
    private UI_Tip_WorldObjectPvPView? m_view;
    private LandObjDataBase m_building = null!;
    private bool m_isNeedCheckUpdateHead;

    /// <summary>
    /// For a mine this is the army that gathers in it, otherwise the building itself. It is null
    /// when that army is not known or the object carries no army data.
    /// </summary>
    private IArmyData? Defenders =>
        (m_building is RssCollectLandObjData mine ? TroopHelp.GetLandObjData(mine.collectArmyObjectId) : m_building) as IArmyData;

    public void Create(long id, SceneObject target, LandObjDataBase building)
    {
        (TroopId, m_building) = (id, building);
        HuduiView = HUDUI.Register(UI_Tip_WorldObjectPvPView.VIEW_NAME, typeof(UI_Tip_WorldObjectPvPView), HUDLayer.world, target)
            .SetData(id).SetPosOffset(new Vector2(0, 40)).SetCameraLodDist(NearestZoom, FarthestZoom, OnOutOfRange)
            .SetInitCallback(Dress).SetUpdateCallback(UpdateFightHUDUI).Show();
    }

    public void UpdateHudTargetObj(SceneObject target) => HuduiView?.SetTargetGameObject(target);

    /// <summary>A city without a captain shows its watch tower, which has no rage.</summary>
    public void UpdateBuildingHead()
    {
        // Set before the early return, so that the update callback keeps trying while there are no
        // defenders. Once they are found the heads are drawn and the flag is cleared.
        m_isNeedCheckUpdateHead = Defenders == null;
        if (m_view == null || !IsFighting || Defenders is not { } army)
            return;

        var (captain, deputy) = (m_view.m_UI_Model_CaptainHead, m_view.m_UI_SubCaptain);
        captain.SetHero(army.MainHeroId);
        deputy.SetHero(army.DeputyHeroId);
        // Comes after SetHero, so that the tower's picture replaces the head set for hero 0.
        if (army.MainHeroId == 0 && m_building is CastleLandObjData city)
            captain.LoadGuardTowerHeadFromTroopDefID(city.guardTowerId);
        m_view.m_UI_Item_WorldArmyCmdAp.SetVisible(army.MainHeroId != 0);
        captain.SetFightArmyRare(m_building);
        deputy.SetFightArmyRare(m_building);
    }

    /// <summary>
    /// Shows a full bar, 1 of 1, for defenders that are unknown or report a maximum of 0.
    /// </summary>
    public void SetDefMaxValue() => ShowSoldiers(1, 1);

    private void Dress(HUDUI hud)
    {
        var view = m_view = (UI_Tip_WorldObjectPvPView)hud.gameView!;
        view.gameObject.Name = $"BuildingFight_{TroopId}";
        Heads = new FightHeads(
            view.m_UI_Model_CaptainHead, view.m_pl_captainhead_Animator, view.m_UI_SubCaptain, view.m_pl_subCaptain_Animator,
            view.m_pl_beTarget_Animator);
        view.m_UI_Model_CaptainHead.SetEmpty();
        SetDefMaxValue();
        UpdateBuildingHead();
    }

    private void UpdateFightHUDUI()
    {
        // A building that has gone back to its pool soon stands for another.
        if (m_building.gameobject.OrNull() is not { } target)
        {
            Close();
            return;
        }

        // The building's data may have got another scene object since the last update, and the
        // panel has to hang on the present one.
        UpdateHudTargetObj(target);
        if (m_isNeedCheckUpdateHead)
            UpdateBuildingHead();
        if (Defenders is not { } army)
            return;

        m_view!.m_UI_Item_WorldArmyCmdAp.SetImgActive(army.AngerMax, army.Anger);
        if (army.ArmyCountMax == 0)
            SetDefMaxValue();
        else
            ShowSoldiers(army.ArmyCountMax, army.ArmyCount);
    }

    private void ShowSoldiers(long most, long left) =>
        HUDHelp.SetBloodProgress(m_view!.m_pl_sd_GameSlider_GameSlider, m_view.m_img_Fill_PolygonImage, most, left);
}
