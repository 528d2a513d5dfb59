namespace Client;

/// <summary>The fight panel of barbarians, a summoned monster or a guardian.</summary>
public sealed class MonsterFightUiHudView : FormationFightHudView
{
    public void Create(FightingLandObjData monster, SceneObject formation) => Create(monster, formation, "FightMonster");

    protected override void Fill(UI_Pop_WorldArmyCmdView view)
    {
        ShowSide(HUDHelp.GetTroopCampColor(Fighter), RS.MonsterFightArmyFrame);
        view.m_lbl_FightPlayerName_LanguageText.text = "";
        view.m_btn_captainHead_GameButton.OnClick(() =>
        {
            // The pop-up of another monster would stay, and its buttons with it.
            CoreUtils.uiManager.CloseNoMaskPopView();
            Proxy<RssProxy>().OpenMonsterUI(Formation.Name);
        });
    }

    protected override void ShowHeadStatus(BattleUIType type)
    {
        if (type != BattleUIType.BattleUI_ShowViceHeadEffect && WorldMapLogicMgr.Instance.TroopMgr?.IsShowEffect(TroopId) == true)
            base.ShowHeadStatus(type);
    }
}
