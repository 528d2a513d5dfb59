/*
 * Presents what a visited village or cave offers. BindUIData looks the object up by the id the
 * pop-up was opened with, keeps it in m_place, and branches: a village goes through
 * SetVillageViewData, a cave gets its own texts. Both paths end in ShowOffer. The button runs
 * OnBtnClick through AfterClosing, where only a cave leads on to the scout menu; a village's
 * effects are played by WinClose.
 */
using Engine.UI;

namespace Client;

/// <summary>
/// What a village has just given, which flies home when the pop-up closes; or what a cave may hold, and the way to a scout.
/// </summary>
public sealed class UI_Pop_WorldObjectVillageCaveMediator(SceneObject go) : WindowMediator<UI_Pop_WorldObjectVillageCaveView>(go)
{
    private const int ExploreText = 181146, TakeText = 500506, LearnText = 192009, EnlistText = 500507;
    private const int NoCampText = 610024, EnlistedText = 500515, FindsText = 500516;

    private static readonly int[] s_caveLevelTexts = [500505, 500504, 500503];

    /// <summary>
    /// Null until BindUIData has found a visited object with its define row; while it is null,
    /// WinClose plays nothing and OnBtnClick does nothing.
    /// </summary>
    private VisitedLandObjData? m_place;

    public override void WinClose()
    {
        if (m_place is not VillageLandObjData village || FindMediator<GlobalEffectMediator>() is not { } flights)
            return;

        var icon = view.m_UI_Model_RewardGet.m_btn_animButton_GameButton.Object;
        // Stays null for other reward types and for a soldier without a row; in both cases the tip
        // below is left out.
        var troop = village.rewardType == EnumRewardType.Soldier ? Data.Find<TroopDefine>(village.rewardSubType) : null;
        if (village.rewardType == EnumRewardType.Item)
            flights.FlyItemEffect(village.rewardSubType, village.rewardNum, icon.Rect()!);
        else if (village.rewardType == EnumRewardType.Tech || troop != null)
            flights.FlyPowerUpEffect(icon, icon.Rect()!, Vector3.One);

        if (troop != null)
            Tip.CreateTip(EnlistedText, Text(troop.name), village.rewardNum).Show();
    }

    protected override void BindUIData()
    {
        if (TroopHelp.GetLandObjData(OpenData<long>()) is not VisitedLandObjData { resourceGatherTypeDefine: { } row } place)
            return;

        m_place = place;
        view.m_pl_pos.Introduce(place, Close);
        view.m_pl_pos.m_lbl_name_LanguageText.Set(row.l_nameId);
        ClientUtils.LoadSprite(view.m_img_opening_new_PolygonImage, row.iconRes);
        view.m_UI_Model_RewardGet.SetVisible(place is VillageLandObjData);
        view.m_img_finds_PolygonImage.SetVisible(place is CaveLandObjData);
        view.m_pl_pos.m_btn_descinfo_GameButton.SetVisible(place is CaveLandObjData);
        if (place is VillageLandObjData village)
        {
            SetVillageViewData(village);
            return;
        }

        view.m_lbl_normalInfo_desc_LanguageText.Set(row.l_descId2);
        view.m_pl_pos.Describe(row.l_descId, view.m_img_opening_new_PolygonImage);
        // Levels count from 1: level 2 reads index 1, which is 500504. A level outside 1 to 3
        // yields 0, fails the test and leaves the amount empty.
        ShowOffer(Text(FindsText), s_caveLevelTexts.ElementAtOrDefault(row.level - 1) is > 0 and var worth ? Text(worth) : "", ExploreText);
    }

    protected override void BindUIEvent() => view.m_UI_Model_StandardButton_Yellow.OnClick(AfterClosing(OnBtnClick));

    private void SetVillageViewData(VillageLandObjData village)
    {
        var (id, count, icon) = (village.rewardSubType, ClientUtils.FormatComma(village.rewardNum), view.m_UI_Model_RewardGet);
        // A village without a reward row gets an empty description, not an error.
        view.m_lbl_normalInfo_desc_LanguageText.text = village.villageRewardDataDefine is { } row ? Text(row.l_desc) : "";
        switch (village.rewardType)
        {
            case EnumRewardType.Item when Data.Find<ItemDefine>(id) is { } item:
                icon.RefreshItem(item, 0);
                ShowOffer(LanguageUtils.getTextFormat(item.name), $"×{count}", TakeText);
                break;
            // The row id is built from the study's id by whole division: 305 gives 3 * 100000 +
            // 30500 + 1 = 330501.
            case EnumRewardType.Tech when Data.Find<ScienceDefine>((id / 100 * 100_000) + (id * 100) + 1) is { } study:
                icon.RefreshStudy(study, 0);
                ShowOffer(Text(study.name), "×1", LearnText);
                break;
            case EnumRewardType.Soldier when Data.Find<TroopDefine>(id) is { } troop:
                icon.RefreshSoldier(troop, 0);
                ShowOffer(Text(troop.name), $"×{count}", EnlistText);
                break;
            // Also reached when the type is known but its row is missing, because the when clause
            // then fails. The button still needs a caption.
            default:
                icon.SetVisible(false);
                ShowOffer("", "", LearnText);
                break;
        }
    }

    private void ShowOffer(string name, string amount, int captionId)
    {
        (view.m_lbl_rewardName_LanguageText.text, view.m_lbl_rewardCount_LanguageText.text) = (name, amount);
        view.m_UI_Model_StandardButton_Yellow.m_lbl_text_LanguageText.Set(captionId);
    }

    private void OnBtnClick()
    {
        // For a village the closing was the whole action.
        if (m_place is not CaveLandObjData cave)
            return;

        if (Proxy<ScoutProxy>().isScoutBuildingExit())
            UI.s_scoutSelectMenu.Show(new ScoutSelectParam { pos = cave.objectPos, targetIndex = cave.objectId });
        else
            Tip.CreateTip(NoCampText).Show();
    }
}
