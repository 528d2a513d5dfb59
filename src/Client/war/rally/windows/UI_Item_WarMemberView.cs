/*
 * Fills the row of one army. ShowArmy writes the leader, the strength, the heroes and the fold
 * arrow, while ShowState picks a countdown or a fixed text from the state of the rally and the
 * army's arrival. It has to be called again as time passes, since nothing here runs a clock. Both
 * outcomes go through ShowParts, which keeps the progress bar and the state text from showing
 * together.
 */
using Protomsg;
using static Protomsg.GuildMarchStatus;

namespace Client;

/// <summary>An army in a rally, in a city or in another place that allies reinforce. A tap unfolds its soldiers.</summary>
public partial class UI_Item_WarMemberView
{
    private const int CountText = 730292, ArrivedText = 181240, MarchingText = 730293, ArrivesText = 730308;
    private const int BattleText = 732063;

    /// <summary>Who leads it and how strong it is.</summary>
    public void ShowArmy(ReenforceArmyData army, bool isUnfolded, Action toggle)
    {
        m_UI_PlayerHead.LoadPlayerIcon2(army.Head);
        m_lbl_name_LanguageText.text = army.PlayerName;
        m_lbl_armyCount_LanguageText.Set(CountText, ClientUtils.FormatComma(RallyTroopsProxy.GetReinforceArmyCount(army)));
        // An army without troop data counts as having hero 0 in both places, which hides the heads
        // and leaves the name empty.
        var (hero, deputy) = (army.Army?.Hero1 ?? 0, army.Army?.Hero2 ?? 0);
        var first = ShowCaptain(m_UI_Captain1, hero, army.Army?.Hero1Level ?? 0);
        var second = ShowCaptain(m_UI_Captain2, deputy, army.Army?.Hero2Level ?? 0);
        m_lbl_captainName_LanguageText.text = deputy == 0 ? first : $"{first}\n{second}";
        m_img_arrow_down_PolygonImage.SetVisible(!isUnfolded);
        m_img_arrow_up_PolygonImage.SetVisible(isUnfolded);
        m_btn_Join_GameButton.OnClick(toggle);
    }

    /// <summary>Its state in a rally, which changes by the second.</summary>
    public void ShowState(ItemWarDetialData row, bool canSendHome)
    {
        if (RallyRows.ArmyOf(row) is not { } army || row.rallyGuildMarchInfo?.BaseData is not { } march)
            return;

        var isMoving = march.Status == KGuildMarchStatusMoving;
        var isGathering = march.Status is KGuildMarchStatusBuildUp or KGuildMarchStatusWaitArrival;
        var isJoined = row.datatype == ItemWarDetialData.Joined;
        // For a defence the army's own arrival comes first; the state of the rally matters only
        // once that time has passed.
        if (row.detialType == DetialType.rallyedDetail)
        {
            if (army.EstimateArrivedTime > ServerNow)
                ShowCountdown(ArrivesText, army.EstimateArrivedTime, canSendHome: false);
            else
                ShowRest(march.Status == KGuildMarchStatusBattle ? BattleText : ArrivedText, canSendHome: false);
        }
        else if (isMoving)
        {
            // On the move the whole rally shares one arrival, so the army's own estimate is not
            // used.
            ShowCountdown(MarchingText, march.EndMarchTime, canSendHome: false);
        }
        else if (isJoined && isGathering && army.ArrivedTime != 0)
        {
            // This case has to be tested before the next one, which would show a countdown for a
            // joined army that is already there.
            ShowRest(ArrivedText, canSendHome);
        }
        else if (isJoined ? isGathering : march.Status == KGuildMarchStatusWaitArrival)
        {
            // A joined army counts down in both gathering states, a reinforcing one only while
            // arrivals are awaited.
            ShowCountdown(isJoined ? MarchingText : ArrivesText, army.EstimateArrivedTime, canSendHome);
        }
        else
        {
            ShowRest(BattleText, canSendHome: false);
        }
    }

    public void ShowCountdown(int text, long until, bool canSendHome)
    {
        ShowParts(isUnderWay: true, canSendHome);
        m_lbl_colPro_LanguageText.text = RallyClock.TextWith(text, until - ServerNow);
    }

    public void ShowRest(int text, bool canSendHome)
    {
        ShowParts(isUnderWay: false, canSendHome);
        m_lbl_state_LanguageText.Set(text);
    }

    private static string ShowCaptain(UI_Model_CaptainHead_SubView head, uint hero, uint level)
    {
        head.SetVisible(hero != 0);
        if (hero == 0)
            return "";

        head.SetHero(hero, level);
        return head.LoadHeadID(hero, level);
    }

    private void ShowParts(bool isUnderWay, bool canSendHome)
    {
        m_pb_collect_GameSlider.SetVisible(isUnderWay);
        m_lbl_state_LanguageText.SetVisible(!isUnderWay);
        m_btn_back_GameButton.SetVisible(canSendHome);
    }
}
