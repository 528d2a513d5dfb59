/*
 * Fills one tip that all bars share: ShowDateTip writes the event's texts, icon and rewards, fits
 * the tip's height to whether the go button shows, opens the tip and places it. ChangeTipPos picks
 * a side of the icon within m_pl_pos, keeps the tip inside that area and turns on the matching
 * arrow. The mask is shown and hidden together with the tip, and a click on it closes both.
 */
using System.Numerics;
using Engine.UI;

namespace Client;

/// <summary>What a bar of the calendar tells of its event, with the way to it.</summary>
public sealed class EventDateTip
{
    private const int PeriodText = 762012;
    private const float Distance = 20;

    private readonly EventDateView m_view;
    private readonly Action<long> m_go;
    private readonly RectTransform m_tipRect;
    private readonly Vector2 m_tipDefualtSize;

    /// <param name="view">The window, whose tip it is.</param>
    /// <param name="go">Chooses an event in the menu.</param>
    public EventDateTip(EventDateView view, Action<long> go)
    {
        (m_view, m_go, m_tipRect) = (view, go, view.m_pl_offset_Animator.Object.Rect()!);
        // Taken once, before any change, so that ShowDateTip starts from the full height each time
        // and the cuts of earlier calls do not add up.
        m_tipDefualtSize = m_tipRect.Size;
        view.m_btn_mask_GameButton.OnClick(CloseTip);
    }

    public static string Period(int textId, ActivityTime time) => Text(textId, DateOf(time.TimeBegin), DateOf(time.LastSecond));

    public void ShowDateTip(UI_Item_EventDateEventLife_SubView bar, ActivityTime time)
    {
        var row = time.Define!;
        m_view.m_lbl_name_LanguageText.Set(row.l_nameID);
        m_view.m_lbl_time_LanguageText.text = Period(PeriodText, time);
        m_view.m_lbl_desc_LanguageText.Set(row.l_sketchID);
        ClientUtils.LoadSprite(m_view.m_img_icon_PolygonImage, row.icon);
        ShowRewards(Proxy<RewardGroupProxy>().GetRewardDataByGroup(Proxy<ActivityProxy>().GetRewardGroupId(row)) ?? []);

        var button = m_view.m_btn_go;
        var isOn = time.TimeBegin <= ServerNow && ServerNow <= time.TimeEnd;
        button.SetVisible(isOn);
        button.m_btn_languageButton_GameButton.OnClick(() => m_go(time.ActivityId));
        // Must come before Place, because ChangeTipPos works with half of the size set here.
        m_tipRect.Height = m_tipDefualtSize.Y - (isOn ? 0 : button.m_root_RectTransform.Height);

        Open(true);
        Place();
        PlaceKeeper.Keep(m_view.m_pl_pos, Place);

        void Place() => ChangeTipPos(UIHelper.LocalPointOf(
            bar.m_img_icon_PolygonImage.Object.Position, CoreUtils.uiManager.GetUICamera(), m_view.m_pl_pos));
    }

    public void CloseTip() => Open(false);

    private static string DateOf(long time) => Dates.Day(ServerTimeModule.Instance.ConvertToUTCTime(time));

    private void ShowRewards(List<RewardGroupData> rewards)
    {
        UI_Model_Item_SubView[] cells =
            [m_view.m_UI_Model_Item1, m_view.m_UI_Model_Item2, m_view.m_UI_Model_Item3, m_view.m_UI_Model_Item4, m_view.m_UI_Model_Item5];
        cells.Fill(rewards.Count, (cell, index) => cell.RefreshByGroup(rewards[index], RewardSource.Counted));
    }

    private void Open(bool isOpen)
    {
        m_view.m_btn_mask_GameButton.SetVisible(isOpen);
        m_view.m_pl_pos.SetVisible(isOpen);
    }

    /// <summary>Beside the icon where the window has room; above or below it near the lower and the upper edge.</summary>
    private void ChangeTipPos(Vector2 icon)
    {
        // In a window of 1000 by 600 with a tip of 300 by 200, half is (150, 100). An icon at
        // (200, 300) has room beside it: the tip's centre goes to X 200 + 150 + 20 = 370, with the
        // left arrow. An icon at (100, 580) is high and not near the right edge, so the tip goes
        // below it, to (100, 460), and is then moved inwards to X 150.
        var (window, half) = (m_view.m_pl_pos.Size, m_tipRect.Size / 2);
        var isLeft = icon.X < window.X / 2;
        var isHigh = icon.Y > window.Y - half.Y;
        var isAcross = isHigh ? !isLeft && icon.X > window.X - half.X : icon.Y >= half.Y;
        var way = isAcross ? new Vector2(isLeft ? 1 : -1, 0) : new Vector2(0, isHigh ? -1 : 1);

        var place = icon + (way * (half + new Vector2(Distance)));
        // Vector2.Max keeps the upper bound from falling under the lower one when the tip is
        // larger than the window.
        var inside = Vector2.Clamp(place, half, Vector2.Max(half, window - half));
        m_tipRect.AnchoredPosition = inside;

        var arrow = isAcross ? isLeft ? m_view.m_img_arrowSideL_PolygonImage : m_view.m_img_arrowSideR_PolygonImage
            : isHigh ? m_view.m_img_arrowSideTop_PolygonImage : m_view.m_img_arrowSideButtom_PolygonImage;
        PolygonImage[] arrows =
        [
            m_view.m_img_arrowSideL_PolygonImage, m_view.m_img_arrowSideR_PolygonImage,
            m_view.m_img_arrowSideTop_PolygonImage, m_view.m_img_arrowSideButtom_PolygonImage,
        ];
        foreach (var each in arrows)
            each.SetVisible(each == arrow);

        // It goes on pointing at the icon from where the tip has been moved inwards.
        var rect = arrow.Object.Rect()!;
        // For the icon at (100, 580) and a tip moved to X 150, shift.X is −50, and the arrow takes
        // that as its X.
        var shift = icon - inside;
        rect.AnchoredPosition = isAcross ? rect.AnchoredPosition with { Y = shift.Y } : rect.AnchoredPosition with { X = shift.X };
    }
}
