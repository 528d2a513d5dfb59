/*
 * Shows the holy place or pass whose object id the window was opened with. UpdateView looks the id
 * up, keeps the result in m_mapData and redraws the card, once on opening and again whenever
 * LandObjHUDUpdate names that id. BindUIData places the plate and triggers the guide after a
 * successful lookup. The button handlers read m_mapData when they run, so they act on the data of
 * the latest update.
 */
using static Client.UI_Item_IconAndTime_SubView;

namespace Client;

/// <summary>The pop-up of a pass or a holy place: who holds it, what it gives, and when it can be fought for.</summary>
public sealed class UI_Pop_WorldObjectInfoBuildMediator(SceneObject go) : WindowMediator<UI_Pop_WorldObjectInfoBuildView>(go)
{
    private const int HolderTitle = 1980040, HolderText = 730138, NoneText = 570029, NoKingText = 101102, NotOpenYetText = 100045;
    private const int TempleGuideStage = 25, PassGuideStage = 30, ThroneLevel = 4, RewardSource = 3;

    /// <summary>
    /// Set by the first successful UpdateView. A later lookup that fails leaves the last known
    /// place here.
    /// </summary>
    private HolyLandObjData m_mapData = null!;
    private int m_descriptionId;

    private UI_Item_WorldObjectPopBtns_SubView Buttons => view.m_UI_Item_WorldObjectPopBtns;

    protected override void Listen() => On(CmdConstant.LandObjHUDUpdate, ids =>
    {
        if (ids.Contains(OpenData<long>()))
            UpdateView();
    });

    protected override void BindUIData()
    {
        if (!UpdateView())
            return;

        view.m_pl_pos.Introduce(m_mapData, Close);
        // Temples of level 1 to 4 trigger stages 26 to 29, just below the 30 of a pass.
        Notify(CmdConstant.FuncGuideTrigger, m_mapData is TempleLandObjData ? m_mapData.Level.Value + TempleGuideStage : PassGuideStage);
    }

    protected override void BindUIEvent()
    {
        Buttons.m_UI_Model_1gbtn1.OnClick(AfterClosing(() => FightHelper.Instance.Reinforce(m_mapData)));
        Buttons.m_UI_Model_3gbtn1.OnClick(AfterClosing(() =>
            FightHelper.Instance.Scout(m_mapData.objectPos.X, m_mapData.objectPos.Y, m_mapData.objectId)));
        Buttons.m_UI_Model_3gbtn2.OnClick(AfterClosing(() => FightHelper.Instance.Concentrate(m_mapData.objectId)));
        Buttons.m_UI_Model_3gbtn3.OnClick(AfterClosing(() => FightHelper.Instance.Attack(m_mapData.objectId)));
        view.m_UI_Item_holder.m_btn_more_GameButton.OnClick(AfterClosing(() => UIHelper.ShowAlliance(m_mapData.guildId)));
        view.m_pl_pos.m_btn_descinfo_GameButton.OnClick(() => UI.s_WorldObjectInfoBuildInfo.Show(m_descriptionId));
        view.m_btn_kingset_GameButton.OnClick(() => Tip.CreateTip(NotOpenYetText).Show());
    }

    /// <returns>False if the place is no longer known, which closes the pop-up.</returns>
    private bool UpdateView()
    {
        if (TroopHelp.GetLandObjData(OpenData<long>()) is not HolyLandObjData place)
        {
            // On opening this runs inside BindUIData, so the closing is handed to After instead of
            // happening in the middle of the set-up.
            After(0, Close);
            return false;
        }

        m_mapData = place;
        // The pass row is looked up just when there is no temple row. Each "temple?. ... ??
        // pass!." below depends on one of the two being there.
        var temple = place is TempleLandObjData ? Data.Get<TempleDefine>(place.configId) : null;
        var pass = temple == null ? Data.Get<PassDefine>(place.configId) : null;
        // The lower bound matters when both ids are 0: without it, a place that nobody holds would
        // count as the player's own.
        var (state, isOwn) = ((BuildingState)place.holyLandStatus, place.guildId >= 1 && place.guildId == Proxy<PlayerProxy>().GuildId);
        m_descriptionId = temple?.l_desc2 ?? pass!.l_desc2;
        view.m_pl_pos.m_lbl_name_LanguageText.Set(temple?.name ?? pass!.name, place.Level.Value);
        view.m_UI_Item_IconAndTime.Refresh(state, place.holyLandFinishTime, temple?.icon_ui ?? pass!.icon_ui);
        view.m_UI_Item_holder.setLine1(Text(HolderTitle), place.guildId < 1 ? Text(NoneText) : Text(HolderText, place.guildAbbName));
        view.m_UI_Item_holder.m_btn_more_GameButton.SetVisible(place.guildId != 0);
        Buttons.m_pl_1g.SetVisible(isOwn);
        Buttons.m_pl_3g.SetVisible(!isOwn);
        // The first-capture reward disappears for good once isCaptured is set, whoever holds the
        // place afterwards.
        RefreshFirstOrder(!place.isCaptured, temple?.capture_reward ?? pass!.capture_reward);

        var isThrone = temple != null && place.Level.Value >= ThroneLevel;
        view.m_pl_type1.SetVisible(pass != null);
        view.m_pl_type3.SetVisible(isThrone);
        view.m_lbl_kingName_LanguageText.text = place.kingName is "" ? Text(NoKingText) : place.kingName;
        // Passes and thrones list no bonuses. For other temples, ids without a status row are
        // dropped, so one known and one unknown id give a single row.
        RefreshBuff(temple == null || isThrone
            ? [] : [.. temple.buff.Select(id => Data.Find<NormalStatusDefine>(id)).OfType<NormalStatusDefine>()]);
        return true;
    }

    /// <summary>What the first alliance to take the place gets.</summary>
    private void RefreshFirstOrder(bool isShown, int rewardGroupId)
    {
        // A group without reward data counts as empty, but its panel still shows while the place
        // is uncaptured.
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(rewardGroupId) ?? [];
        view.m_pl_reward.SetVisible(isShown);
        view.m_UI_Model_Item.Repeat(isShown ? rewards.Count : 0, (cell, i) => cell.RefreshByGroup(rewards[i], RewardSource));
        // The first recorded height has room for the rewards, the second is for the card without
        // them.
        view.m_pl_pos.SetHeight(view.m_pl_content_RecordHeight.HeightList[isShown ? 0 : 1]);
    }

    private void RefreshBuff(List<NormalStatusDefine> buffs)
    {
        UI_Item_WorldObjectInfoBuffItem_SubView[] rows = [view.m_pl_buff1, view.m_pl_buff2];
        if (buffs.Count > rows.Length)
            Log.Warning("圣地===  预制现在最多只支持2条buff配置！");
        rows.Fill(buffs.Count, (row, i) => row.RefreshBuff(buffs[i]));
    }
}
