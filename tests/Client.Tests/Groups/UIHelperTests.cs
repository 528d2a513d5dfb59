/*
 * Checks the text helpers of UIHelper and the dialogs and lists that it fills. The text tests
 * compare countdowns, mail ages, sender names and shortened labels with the expected wording.
 * Times are given as a distance from Now, the server time, which has to stand still between its
 * reads. The dialog tests search the tip layer for widgets and wait with StepUntil until these
 * have come or gone.
 */
using Engine.UI;
using Protomsg;
using Tables;

namespace Client.Tests;

public class UIHelperTests : GroupTest
{
    private static long Now => ServerTimeModule.Instance.GetServerTime();

    /// <summary>
    /// 360062 seconds are 4 days, 4 hours, 1 minute and 2 seconds, or 100 hours in the form without
    /// days. The day part appears from 86400 on. An end that has passed gives null from the first
    /// two helpers and "Ended" from the third.
    /// </summary>
    [Theory]
    [InlineData(-1, null, null, "Ended")]
    [InlineData(1, "00:00:01", "00:00:01", "00:00:01")]
    [InlineData(86399, "23:59:59", "23:59:59", "23:59:59")]
    [InlineData(86400, "24:00:00", "01d 00:00:00", "01d 00:00:00")]
    [InlineData(360062, "100:01:02", "04d 04:01:02", "04d 04:01:02")]
    public void Countdowns(long left, string? hours, string? days, string settled) => Assert.Equal((hours, days, settled),
        (UIHelper.GetHMSCounterDown(Now + left), UIHelper.GetDHMSCounterDown(Now + left), UIHelper.GetFixedDHMSCounterDown(Now + left)));

    // The clock stands at noon on the fifth of January.
    [Theory]
    [InlineData(-500, "1 min ago")]
    [InlineData(59, "1 min ago")]
    [InlineData(3599, "59 min ago")]
    [InlineData(3600, "1 h ago")]
    [InlineData(259199, "2 days ago")]
    [InlineData(259200, "01/02")]
    [InlineData(432000, "2025/12/31")]
    public void The_age_of_a_mail(long age, string shown) => Assert.Equal(shown, UIHelper.FormatEmailSendTime(Now - age));

    /// <summary>
    /// The tag appears in brackets unless it is empty or the chat is the alliance's own. The
    /// position varies, but the name does not change with it.
    /// </summary>
    [Theory]
    [InlineData(false, "WLF", 0, false, "[WLF]Ann")]
    [InlineData(false, "WLF", 50000, true, "[WLF]Ann:")]
    [InlineData(false, "", 0, true, "Ann:")]
    [InlineData(true, "WLF", 40000, false, "Ann")]
    [InlineData(true, "WLF", 59999, true, "Ann:")]
    public void A_senders_name(bool inAlliance, string tag, int position, bool colon, string shown) => Assert.Equal(
        shown, UIHelper.GetChatPlayerName(
            inAlliance ? ChatType.KChatGuild : default,
                new ContactInfo { name = "Ann", guildName = tag, guildPosition = position }, colon));

    /// <summary>
    /// The patterns leave room for where the cut falls. A tag open at the cut is closed after the
    /// ellipsis, one that starts behind the cut is dropped, and tags take no width.
    /// </summary>
    [Theory]
    [InlineData("fits", false, "^fits$")]
    [InlineData("السلام عليكم", true, "^السلام عليكم$")]
    [InlineData("a a a a a a a a a a a a a a", false, "^[a ]{5,12}…$")]
    [InlineData("<color=red>far too long for <b>this</b> line</color>", true, "^<color=red>far too.{0,4}…</color>$")]
    [InlineData("big bird in its big nest <b>x</b>", true, "^big b.{0,6}…$")]
    [InlineData("<size=20><b>short</b></size>", true, "^<size=20><b>short</b></size>$")]
    public void A_cut_text_fits_and_keeps_its_tags_balanced(string message, bool isRich, string pattern)
    {
        var label = new SceneObject("label", Layer).Add<LanguageText>();
        label.RectTransform.Width = 110;

        UIHelper.SetTextWithEllipsis(label, message, "...", 0, isRich);

        Assert.Matches(pattern, label.text);
        // Measures the real width as well; the lower bound rules out an empty label.
        Assert.InRange(label.PreferredWidth, 1, 110);
    }

    [Fact]
    public void Spending_gems_asks_until_the_player_says_not_to()
    {
        var spent = 0;
        TipRemindProxy.ShowRemindIgnoreTime(TipRemindProxy.StoreBuyRemind);
        var alerts = CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object;

        // It lies below the question, so that a second tap on "Yes" hits it.
        var price = new SceneObject("price", Layer) { Layer = Layers.UI };
        price.Add<RectTransform>().Size = new Vector2(1440, 810);
        price.Add<Empty4Raycast>();
        var button = price.Add<GameButton>();
        button.OnOrder(() => UIHelper.DenarCostRemain(1200, () => spent++));

        Tap(button);
        StepUntil(() => alerts.GetInChildren<Toggle>() != null);
        Clock.Run(1.5);
        Assert.Contains(alerts.GetAllInChildren<Text>(), label => label.text == "Spend 1,200 gems?");
        // Has to be ticked before the answer, since it decides whether the next purchase asks
        // again.
        alerts.GetInChildren<Toggle>()!.IsOn = true;
        Tap(alerts.GetAllInChildren<Text>().Single(label => label.Object.Name == "lbl_line2"));
        StepUntil(() => alerts.GetInChildren<Toggle>() == null);
        // Taps again where "Yes" was; nothing more is spent so soon after the answer.
        Driver.Tap(Input.PointerPosition);
        Assert.Equal(1, spent);

        Clock.Run(1.5);
        // After the pause the same tap spends at once, because no question comes any more.
        Driver.Tap(Input.PointerPosition);
        Assert.Equal(2, spent);
    }

    [Fact]
    public void A_report_that_does_not_arrive_is_not_thanked_for()
    {
        var confirmed = false;
        var tips = CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object;
        GameSettings.Current.ReportUrl = "";

        UIHelper.Reporting(7, "Ann", "spam", "Report Ann?", () => confirmed = true);
        StepUntil(() => tips.GetInChildren<GameButton>() != null);
        Clock.Run(0.5);
        Tap(tips.GetAllInChildren<Text>().Single(label => label.text == Alert.DefaultRightText()));
        StepUntil(() => tips.GetAllInChildren<Text>().Exists(label => label.text == "Your report could not be sent."), seconds: 3);

        // The confirm action runs even though sending fails.
        Assert.True(confirmed);
        Assert.DoesNotContain(tips.GetAllInChildren<Text>(), label => label.text == LanguageUtils.getText(750037));
    }

    [Fact]
    public void A_reward_list_grows_and_goes_on_after_a_cell_that_fails()
    {
        const int ResourceChest = 101;
        Facade.RegisterProxy(new RewardGroupProxy());
        var origin = new Cell(new SceneObject("cell", Layer) { Active = false }.Add<RectTransform>());
        var cells = new List<Cell>();

        // The list starts empty, so its cells have to be made from the hidden origin.
        UIHelper.RefreshItemPackage(ResourceChest, cells, origin);

        // The second reward throws and leaves 0; those after it are still filled.
        Assert.Equal([1, 0, 1, 1], cells.Select(cell => cell.Number));
        Assert.All(cells, cell => Assert.True(cell.gameObject.ActiveInHierarchy && cell.gameObject.Parent == Layer));
    }

    private sealed class Cell : UI_SubView, IRewardCell
    {
        private const int WoodPack = 101040002;

        /// <summary>
        /// The cells that the list gains are made through this, their only constructor.
        /// </summary>
        public Cell(RectTransform root) => gameObject = root.Object;

        public long Number { get; private set; }

        /// <summary>
        /// The throw comes before the assignment, so Number keeps its 0.
        /// </summary>
        public void RefreshByGroup(RewardGroupData reward, int sourceType) =>
            Number = reward.Id == WoodPack ? throw new InvalidOperationException() : reward.number;
    }
}
