/*
 * Fills the resource part of the pop-up from the point's data. ShowKind sets the two icons, which
 * depend on the table row alone, while Show rewrites the three lines and hands over to
 * ShowProgress if the player's own troop gathers here. The progress display relies on being called
 * about once a second, since it works out the countdown and the alternation of its labels from the
 * server's time at each call.
 */
namespace Client;

/// <summary>What a resource point holds, who gathers there, and how far the player's own troop has come.</summary>
public partial class UI_Item_WorldObjInfoTCollect_SubView
{
    private const int RemainingTitle = 500004, GathererTitle = 704023, TerritoryTitle = 500006;
    private const int Nobody = 101102, TaggedName = 300030, AllianceTag = 730138, TimeText = 500009, CountText = 500008;
    private const int SecondsOfFigure = 5;

    public void Show(RssCollectLandObjData point, bool isFirst)
    {
        var isGathered = point.IsBeingGathered;
        var hasTag = isGathered && point.guildAbbName != "";
        var landlord = UI_Model_MapPopup_SubView.LandlordOf(Proxy<TerritoryProxy>().GetGuildIdByPos(point.objectPos.X, point.objectPos.Y));
        // While somebody gathers, their take is still inside resourceAmount: 10,000 with 1,500
        // gathered shows 8,500.
        m_UI_Item_line1.setLine1(Text(RemainingTitle), ClientUtils.FormatComma(point.resourceAmount - (isGathered ? point.Gathered : 0)));
        var gatherer = hasTag ? Text(TaggedName, point.guildAbbName, point.playerName) : point.playerName;
        m_UI_Item_line2.setLine1(Text(GathererTitle), isGathered ? gatherer : Text(Nobody));
        m_UI_Item_line2.m_btn_more_GameButton.SetVisible(hasTag);
        m_UI_Item_line3.setLine1(Text(TerritoryTitle), landlord == null ? Text(Nobody) : Text(AllianceTag, landlord));

        var isOwn = isGathered && point.rssPointStateType == RssPointState.CollectedByMe;
        m_pb_bar_GameSlider.SetVisible(isOwn);
        if (isOwn)
            ShowProgress(point, isFirst);
    }

    public void ShowKind(ResourceGatherTypeDefine row)
    {
        ClientUtils.LoadSprite(m_UI_Item_IconAndTime.m_img_icon_PolygonImage, row.icon);
        // Types count from one and the icons from zero, so type 1 takes the first icon.
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, RS.AllianceResIcon[row.type - 1]);
    }

    private void ShowProgress(RssCollectLandObjData point, bool isFirst)
    {
        var isGems = point.objectType == RssType.Gem;
        // Held at zero once the end has passed, so the countdown can't turn negative.
        var seconds = Math.Max(0, point.collectEndTime - ServerNow);
        var count = Text(CountText, ClientUtils.FormatComma(point.Gathered), ClientUtils.FormatComma(point.Yield));
        m_lbl_count_diamond_LanguageText.SetVisible(isGems);
        if (isGems)
        {
            // Gems come so slowly that the bar shows the next one.
            var period = 1 / MarchRules.GatherRate(point.collectSpeed);
            var periodMs = (long)(period * 1000);
            // Time left until the next gem. At 0.02 gems a second the period is 50 s; with 120 s
            // to go, 120000 % 50000 / 1000 leaves 20 s, and the bar stands at 30/50. A remainder
            // of zero means that a whole period lies ahead, so the bar starts empty. A period
            // under a millisecond would divide by zero, hence the plain seconds.
            seconds = (periodMs == 0 ? seconds : seconds * 1000 % periodMs / 1000) is not 0 and var next ? next : (long)period;
            m_lbl_count_diamond_LanguageText.text = count;
            m_pb_bar_GameSlider.Value = (period - seconds) / period;
        }
        else
        {
            // Time and count share the place and swap at 5, 10, 15 seconds after the start. The
            // first call swaps too, which leaves just one of them visible.
            if (isFirst || (ServerNow - point.collectStartTime) % SecondsOfFigure == 0)
                SwapTimeAndCount();
            m_lbl_count_LanguageText.text = count;
            m_pb_bar_GameSlider.Value = (double)point.Gathered / point.Yield;
        }

        m_lbl_time_LanguageText.Set(TimeText, ClientUtils.FormatCountDown((int)seconds));
    }

    private void SwapTimeAndCount()
    {
        var wasTime = m_lbl_time_LanguageText.Object.Active;
        m_lbl_time_LanguageText.SetVisible(!wasTime);
        m_lbl_count_LanguageText.SetVisible(wasTime);
    }
}
