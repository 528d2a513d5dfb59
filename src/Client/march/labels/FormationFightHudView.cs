/*
 * Drives the fight panel of a moving formation, with its line, heads, soldiers and rage. Create
 * stores the fighter and its scene object and registers the HUD; when the panel arrives, the init
 * callback builds Heads, lets the subclass Fill it, sets up the TerrainUIItem and runs the first
 * update. Further updates place the panel by the direction to the enemy and redraw the bars when
 * their numbers change. Subclasses supply Fill and may override FindEnemy, StanceOffset and
 * OnSoldiersChanged.
 */
namespace Client;

/// <summary>The fight panel of a formation. It stands behind it, away from the enemy, at the end of a line.</summary>
public abstract class FormationFightHudView : FightUiHudView
{
    /// <summary>Here the head is on the panel's middle, where the line ends.</summary>
    private static readonly Vector2 s_headInFight = new(100, -7.5f);

    /// <summary>
    /// Starts at -1, which no real count equals, so the first update draws the bars even for a
    /// fighter with 0 soldiers and 0 rage.
    /// </summary>
    private (long Soldiers, long Most, long Rage) m_shown = (-1, -1, -1);

    public TerrainUIItem? MapElementUi { get; private set; }

    /// <summary>Null until the panel has arrived.</summary>
    protected UI_Pop_WorldArmyCmdView? View { get; private set; }

    protected FightingLandObjData Fighter { get; private set; } = null!;

    protected SceneObject Formation { get; private set; } = null!;

    /// <summary>More distance from the formation, in client units.</summary>
    protected virtual float StanceOffset => 0;

    /// <summary>
    /// The fields are set before the HUD is registered, because its callbacks read them. Automatic
    /// positioning is off, since the TerrainUIItem places the panel through SetBattlePos.
    /// </summary>
    protected void Create(FightingLandObjData fighter, SceneObject formation, string kind)
    {
        (TroopId, Fighter, Formation) = (fighter.objectId, fighter, formation);
        HuduiView = HUDUI.Register(UI_Pop_WorldArmyCmdView.VIEW_NAME, typeof(UI_Pop_WorldArmyCmdView), HUDLayer.world_fighttroop, formation)
            .SetAllowUpdatePos(false).SetCameraLodDist(NearestZoom, FarthestZoom, OnOutOfRange)
            .SetInitCallback(hud => OnTroopHudFightCallBack(hud, kind)).SetUpdateCallback(UpdateTroopFightHUDUI).Show();
    }

    protected abstract void Fill(UI_Pop_WorldArmyCmdView view);

    /// <summary>Null while it knows of no enemy.</summary>
    protected virtual Vector3? FindEnemy() => TroopHelp.GetLandObjData(Fighter.TargetId)?.gameobject.OrNull()?.Position;

    protected virtual void OnSoldiersChanged()
    {
    }

    /// <summary>
    /// Gives the level direction from the formation to a place, with length 1. From (0, 0, 0) to
    /// (3, 5, 4) the height is dropped and the result is (0.6, 0, 0.8). A place straight above or
    /// at the formation gives zero, as a zero vector cannot be normalized.
    /// </summary>
    protected Vector3 Towards(Vector3 place) =>
        ((place - Formation.Position) with { Y = 0 }) is var way && way != Vector3.Zero ? Vector3.Normalize(way) : Vector3.Zero;

    protected void ShowSide(HUDHelp.TroopCampColor camp, string frame)
    {
        if (View == null)
            return;

        View.m_UI_Model_CaptainHead.SetFightArmyRare(frame);
        View.m_UI_SubCaptain.SetFightArmyRare(frame);
        View.m_img_line_PolygonImage.Color = View.m_lbl_FightPlayerName_LanguageText.Color = HUDHelp.GetTroopColor(camp);
        HUDHelp.SetTroopOutlineAndShadowColor(View.m_lbl_FightPlayerName_Outline, null, camp);
    }

    private void OnTroopHudFightCallBack(HUDUI hud, string kind)
    {
        // View must be set before Fill, whose call to ShowSide does nothing while View is null.
        var view = View = (UI_Pop_WorldArmyCmdView)hud.gameView!;
        view.gameObject.Name = $"{hud.assetName}_{kind}_{TroopId}";
        Heads = new FightHeads(
            view.m_UI_Model_CaptainHead, view.m_pl_captainhead_Animator, view.m_UI_SubCaptain, view.m_pl_subCaptain_Animator,
            view.m_pl_beTarget_Animator);
        view.m_pl_namebg_PolygonImage.SetVisible(false);
        view.m_UI_Item_CMDBtns.SetVisible(false);
        view.m_img_line_PolygonImage.SetVisible(true);
        view.m_lbl_FightPlayerName_LanguageText.SetVisible(true);
        view.m_btn_captainHead_GameButton.SetVisible(true);
        view.m_pl_head.AnchoredPosition = s_headInFight;
        view.m_UI_Model_CaptainHead.SetHero(Fighter.MainHeroId);
        view.m_UI_SubCaptain.SetHero(Fighter.DeputyHeroId);
        Fill(view);

        var pin = MapElementUi = view.gameObject.GetOrAdd<TerrainUIItem>();
        (pin.IsTroop, pin.UIType, pin.FightLine) = (true, TerrainUIItem.TerrainUIType.Troop, view.m_img_line_PolygonImage.RectTransform);
        pin.SetTroopRadius(Fighter.armyRadius, playAnimation: false);
        pin.SetUIStatus(inBattle: true, smoothRate: 0);
        pin.SetUIFadeShow(TerrainUIItem.FadeType.DirectOut);
        if (hud.IsActive)
            pin.SetUIFadeShow(TerrainUIItem.FadeType.AllFadeIn);
        // Places the panel and fills the bars at once, rather than leaving that to the next update
        // callback.
        UpdateTroopFightHUDUI();
    }

    private void UpdateTroopFightHUDUI()
    {
        // A formation that has gone back to its pool soon stands for somebody else.
        if (Fighter.gameobject != Formation)
        {
            // Closing makes IsFighting false, so the mediator treats this panel as none and can
            // make a new one.
            Close();
            return;
        }

        // Runs before the check for changed numbers, because formation and enemy move while the
        // counts stay the same. With no known enemy a point straight ahead is taken, so the panel
        // is placed as if the enemy stood in front.
        MapElementUi!.SetBattlePos(Towards(FindEnemy() ?? Formation.Position + Formation.Forward), Formation.Position, StanceOffset);
        if (m_shown == (Fighter.armyCount, Fighter.armyCountMax, Fighter.anger))
            return;

        m_shown = (Fighter.armyCount, Fighter.armyCountMax, Fighter.anger);
        HUDHelp.SetBloodProgress(View!.m_pl_sd_GameSlider_GameSlider, View.m_img_Fill_PolygonImage, m_shown.Most, m_shown.Soldiers);
        View.m_UI_Item_WorldArmyCmdAp.SetImgActive(Fighter.angerMax, Fighter.anger);
        OnSoldiersChanged();
    }
}
