/*
 * Draws the donation panel of one technology and sends the player's gifts to it. Show has to run
 * before a button is pressed, since it stores the level that the buttons read from m_next. Both
 * kinds of gift take their turn in the proxy's shared Gifts lock and go out through
 * SendDonateTechnology; ShowCrit pops up what a gift has earned. Resources are held back by their
 * cost and a minimum gap between presses, gems by the time since joining.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>Gives resources or gems to a technology, and shows how far it has come, what a gift earns and how many are left.</summary>
public partial class UI_Item_GuildDonation_SubView
{
    /// <summary>
    /// They serve both as the kind that SendDonateTechnology takes, where 1 means resources and
    /// anything else gems, and as the order given to the lock.
    /// </summary>
    private const int Resources = 1, Gems = 2;
    private const int ProgressText = 181104, ChancesText = 733212, NoChancesText = 733213, NextChanceText = 733383;
    private const int TooNewText = 733203, MeritText = 733220, LuckText = 733221;
    private const int CreditTip = 4022, MeritTip = 4020;
    private const double Interval = 0.3;
    private const float CritSeconds = 1.3f;
    private const string LuckDigit = "ui_num[img_num_{0}]";

    private AllianceStudyDefine m_next = null!;
    /// <summary>
    /// When the last accepted press for resources came. Negative infinity lets the first press
    /// through, whatever the clock reads.
    /// </summary>
    private double m_preTime = double.NegativeInfinity;

    /// <summary>What a gift has earned, while that is shown.</summary>
    private SceneObject? m_gain;

    /// <summary>
    /// Has meaning only while m_gain exists; the two are set together.
    /// </summary>
    private bool m_isGainLucky;

    private static AllianceResarchProxy Research => Proxy<AllianceResarchProxy>();

    private static ConfigDefine Config => Data.Config;

    /// <summary>
    /// Capped at the configured limit: 25 held under a limit of 20 count as 20.
    /// </summary>
    private static int Chances => Math.Min(Research.GetResDonateCount(), Config.AllianceStudyGiftTime);

    /// <param name="next">The level that the gifts go to.</param>
    public void Show(AllianceStudyDefine next)
    {
        m_next = next;
        var progress = Research.GetTechnologyExp(next.studyType);
        // The cast keeps the fraction: 50 of 200 fills the bar to 0.25.
        m_pb_donateBar_GameSlider.Value = (float)progress / next.progress;
        m_lbl_pro_LanguageText.Set(ProgressText, ClientUtils.FormatComma(progress), ClientUtils.FormatComma(next.progress));
        m_img_curCredit.m_lbl_languageText_LanguageText.text = ClientUtils.FormatComma(Config.AllianceAcquireStudyDot);
        m_img_curGuild.m_lbl_languageText_LanguageText.text = ClientUtils.FormatComma(Config.AllianceAcquireSoloFund);
        m_btn_donate_gem.ShowGems(Research.GetCrrGemDonateCount());

        var price = Research.GetDonateRes(next.studyType);
        m_btn_donate_res.SetIcon(Data.Find<CurrencyDefine>(price.resType)?.iconID);
        m_btn_donate_res.ShowPrice(price.num, Orders.Stock.Covers(CostOf(price)));
        // Depends on the chances alone. A price that the stock does not cover leaves the button
        // usable, and DonateResources turns the press down.
        m_btn_donate_res.SetInteractable(Chances > 0);
        m_lbl_chance_LanguageText.Set(Chances > 0 ? ChancesText : NoChancesText, Chances, Config.AllianceStudyGiftTime);
        ShowNextChance();
    }

    /// <summary>
    /// A gift has arrived; luck has multiplied what it earns. Of several quick ones the last is shown, but a lucky one is seen to its end.
    /// </summary>
    public void ShowCrit(int luck)
    {
        // A lucky gift goes on to replace whatever is shown. With luck 3 and then 1 in quick
        // succession, the second returns early while the first pop-up still exists.
        if (luck > 1)
            AudioManager.Instance.PlaySound(AudioEvent.UIDonateMax);
        else if (m_isGainLucky && m_gain.Exists())
            return;

        ClientUtils.UIAddEffect(UI_Common_Crit_SubView.VIEW_NAME, m_pl_effect_pos.Object, go =>
        {
            // The older pop-up is removed only once its successor is there. It may have reached
            // its own end by then, hence the check.
            if (m_gain.Exists())
                CoreUtils.assetService.Destroy(m_gain);
            (m_gain, m_isGainLucky) = (go, luck > 1);
            var popUp = go.ViewAs<UI_Common_Crit_SubView>();
            popUp.m_pl_cri_Animator.SetVisible(luck > 1);
            popUp.m_lbl_nub_LanguageText.Set(LuckText, luck);
            popUp.m_lbl_value_LanguageText.text = $"{ClientUtils.FormatComma(Config.AllianceAcquireStudyDot * luck)} {Text(MeritText)}";
            ClientUtils.LoadSprite(popUp.m_img_num_PolygonImage, string.Format(CultureInfo.InvariantCulture, LuckDigit, luck));
        }, autoRemove: true, removeTime: CritSeconds);
    }

    protected override void BindEvent()
    {
        m_btn_donate_gem.OnOrder(() =>
        {
            // The price is read at the press, before the gift waits its turn, and handed on beside
            // a function that reads the price anew, as an earlier gift may have raised it
            // meanwhile.
            var seen = Research.GetCrrGemDonateCount();
            Research.Gifts.InTurn(() => DonateGems(seen), order: Gems);
        });
        m_btn_donate_res.OnOrder(DonateResources);
        m_btn_LongClick_donate_res_LongClickButton.action = () =>
        {
            // Whoever lets go must not have given more than he has seen.
            if (Research.GetResDonateCount() > 0 && !Research.Gifts.IsHeld)
                DonateResources();
        };
        Explain(m_btn_help_GameButton, CreditTip);
        Explain(m_img_curCredit.m_btn_btn_GameButton, CreditTip);
        Explain(m_img_curGuild.m_btn_btn_GameButton, MeritTip);
    }

    private static void Explain(GameButton button, int tip) =>
        button.OnClick(() => HelpTip.CreateTip(tip, button.Object).SetStyle(HelpTipData.Style.arrowDown).Show());

    private void ShowNextChance()
    {
        // Uses the uncapped count, so at or above the limit the label is hidden and no countdown
        // starts. Otherwise the countdown calls this method again at its end and the next period
        // begins.
        var isWaiting = Research.GetResDonateCount() < Config.AllianceStudyGiftTime;
        m_lbl_time_LanguageText.SetVisible(isWaiting);
        if (isWaiting)
        {
            // The server tells of a new chance; until then the next period is counted.
            m_lbl_time_LanguageText.CountDownTo(
                ServerNow + Research.GetSecondsToNextDonation(), ShowNextChance,
                left => Text(NextChanceText, ClientUtils.FormatTimeSplit((int)left)));
        }
    }

    private void DonateResources()
    {
        AudioManager.Instance.PlaySound(AudioEvent.UIDonate);
        var price = Research.GetDonateRes(m_next.studyType);
        // The cost is tested first. Neither refusal touches m_preTime, so rapid presses do not
        // prolong the wait: after one accepted at 10.0, those up to 10.3 are dropped.
        if (Orders.RefusedForCost(CostOf(price)) || Time.RealNow - m_preTime <= Interval)
            return;

        m_preTime = Time.RealNow;
        // A local copy, since Show may replace m_next while the gift waits; it still goes to the
        // technology that was on show when pressed.
        var next = m_next;
        Research.Gifts.InTurn(
            () => Research.Gifts.Send(() => Research.SendDonateTechnology(Resources, next.studyType)),
            isWanted: () => Research.GetResDonateCount() > 0 && Research.GetTechnologyExp(next.studyType) < next.progress,
            order: Resources, countsEach: true);
    }

    /// <summary>
    /// The four places of a cost are food, wood, stone and gold, in that order. Another currency
    /// gives the default cost.
    /// </summary>
    private static Cost CostOf(AllianceDonateRes price) => (EnumCurrencyType)price.resType switch
    {
        EnumCurrencyType.food => new(price.num, 0, 0, 0),
        EnumCurrencyType.wood => new(0, price.num, 0, 0),
        EnumCurrencyType.stone => new(0, 0, price.num, 0),
        EnumCurrencyType.gold => new(0, 0, 0, price.num),
        _ => default,
    };

    private void DonateGems(long seen)
    {
        AudioManager.Instance.PlaySound(AudioEvent.UIDonate);
        // The bound itself is still too new: with a wait of 100, a member of 100 is refused and
        // one of 101 may give. Without a guild the difference is null, the comparison false, and
        // the question is asked.
        if (Config.AllianceGemGiftCD >= ServerNow - Proxy<AllianceProxy>().GetGuild()?.JoinTime)
            Tip.CreateTip(TooNewText, Tip.TipStyle.Middle).Show();
        else
            GemSpending.Ask(() => Research.GetCrrGemDonateCount(), () => Research.Gifts.Send<MsgCL2GSGuildGemDonateReply>(
                () => Research.SendDonateTechnology(Gems, m_next.studyType)), seen);
    }
}
