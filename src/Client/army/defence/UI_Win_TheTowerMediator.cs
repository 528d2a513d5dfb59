/*
 * Draws the guard tower's health, state and effects, and draws them again when either command in
 * Listen arrives. RefreshStateView combines the player's TowerHp with the troop limit of the
 * highest tower level, lets TowerRules.StateOf pick a state index, and takes the sprite, texts and
 * colour from that. The explanation is a second page of the same window, and ShowExplanation
 * switches both pages and the back button together.
 */
using Engine.UI;

namespace Client;

/// <summary>The watch tower's window: how many of its crew stand, and what they can still do.</summary>
public sealed class UI_Win_TheTowerMediator(SceneObject go) : WindowMediator<UI_Win_TheTowerView>(go)
{
    private const int StateText = 180708, HealthText = 180714, DefenceText = 180715, AttackText = 180716;

    /// <summary>
    /// True means the explanation was open and has just been closed; false means there was nothing
    /// to step back from.
    /// </summary>
    public override bool onMenuBackCallback()
    {
        if (!view.m_pl_explain.Object.Active)
            return false;

        OnBackBtnClick();
        return true;
    }

    protected override void Listen() => On([CmdConstant.GuardTowerHpChange, CmdConstant.CityBuildingLevelUP], BindUIData);

    protected override void BindUIData()
    {
        RefreshBuildImgView();
        RefreshStateView();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Model_Window_Type1.setBackHandle(OnBackBtnClick);
        view.m_btn_BuildLevelInfo_GameButton.OnClick(OnInfoBtnClick);
    }

    private void RefreshBuildImgView() => BuildingPicture.Show(view.m_img_buildImg, EnumCityBuildingType.GuardTower);

    private void RefreshStateView()
    {
        var health = Proxy<PlayerProxy>().TowerHp;
        var level = Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.GuardTower);
        // A level without a row gives a limit of 0, so the text shows 0 as the maximum and the
        // share below needs its guard.
        var most = Data.Find<CityArrowtowerLvDefine>(level)?.troops ?? 0;
        var index = TowerRules.StateOf(Data, health, most);
        var state = Data.All<CityArrowtowerBuildingDefine>()[index];
        // States 0 and 1 share the first legend. The label is used only to lend its colour to the
        // state text.
        var legend = index switch
        {
            < 2 => view.m_lbl_status1_LanguageText,
            2 => view.m_lbl_status2_LanguageText,
            _ => view.m_lbl_status3_LanguageText,
        };
        ClientUtils.LoadSprite(view.m_img_Fill_PolygonImage, state.color);
        view.m_lbl_state_LanguageText.Set(StateText, Text(state.des));
        view.m_lbl_state_LanguageText.Color = legend.Color;
        view.m_lbl_hp_LanguageText.Set(HealthText, ClientUtils.FormatComma(health), ClientUtils.FormatComma(most));
        view.m_lbl_tiptext_LanguageText.text = $"{Text(DefenceText, state.protection / 10)}\n{Text(AttackText, state.attackPer / 10)}";

        // The cast comes before the division, as whole numbers would round a partly full bar down
        // to 0. 300 of 1200 gives 0.25; a limit of 0 divides by 1, and health above the limit
        // stops at 1.
        var share = Math.Min(1, (float)health / Math.Max(1, most));
        view.m_pb_bar_GameSlider.Value = share;
        var width = view.m_pb_bar_GameSlider.Object.Rect()!.Rect.Width * (LanguageUtils.IsArabic() ? -1 : 1);
        // The offset counts from the middle of the bar: a share of 0.25 on a width of 400 gives
        // -100, and +100 in Arabic, where the width is negated.
        view.m_img_arrow.AnchoredPosition = view.m_img_arrow.AnchoredPosition with { X = (share - 0.5f) * width };
    }

    private void OnInfoBtnClick() => ShowExplanation(true);

    private void OnBackBtnClick() => ShowExplanation(false);

    private void ShowExplanation(bool isShown)
    {
        view.m_pl_info.SetVisible(!isShown);
        view.m_pl_explain.SetVisible(isShown);
        view.m_UI_Model_Window_Type1.m_btn_back_GameButton.SetVisible(isShown);
    }
}
