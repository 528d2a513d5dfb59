/*
 * Turns a tap on a marquee link into a question and, if the player agrees, a jump to the place on
 * the map. OnLinkTextClick notes the clip in m_clickMsgs, DealClickScrollMsg reads the target and
 * asks, and either button takes the clip out again through AbandonClickedMsg.
 */
using System.Globalization;

namespace Client;

// A link's target is its kind and the index of an argument, such as "jump_2". One link is dealt with at a time.
public sealed partial class ScrollMessageProxy
{
    private const int JumpQuestionText = 750040;

    private readonly List<ScrollMsgClip> m_clickMsgs = [];
    private Alert? m_question;

    public void OnLinkTextClick(string? str, ScrollMsgClip? msg)
    {
        if (msg == null)
        {
            CoreUtils.logService.Error("OnLinkTextClick -> msgClip is null:{0}", true);
            return;
        }

        // The back key closes the question without a call, so it is the open question that holds further links back.
        if (m_question?.IsOpen == true)
            return;

        // A question closed by the back key has left its clip here.
        m_clickMsgs.Clear();
        m_clickMsgs.Add(msg);
        DealClickScrollMsg(str, msg);
    }

    /// <summary>
    /// The clip must already be in m_clickMsgs, as OnLinkTextClick sees to, or answering the
    /// question logs an error.
    /// </summary>
    public void DealClickScrollMsg(string? str, ScrollMsgClip? msg)
    {
        if (string.IsNullOrEmpty(str) || msg == null)
        {
            CoreUtils.logService.Error("DealClickScrollMsg -> str is null: {0},{1}", string.IsNullOrEmpty(str), msg == null);
            return;
        }

        var parts = str.Split('_');
        if (!int.TryParse(parts.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out var index))
        {
            CoreUtils.logService.Error("DealClickScrollMsg -> str split value :{0},{1}", parts[0], parts.ElementAtOrDefault(1));
            return;
        }

        // For "jump_2" on a temple win, argument 2 is the place, such as "120,45". An index
        // outside the list, even a negative one, gives null and ends here without a log entry.
        if (parts[0] != "jump" || ReadPlace(msg.contents.ElementAtOrDefault(index)) is not { } place)
            return;

        PopConfirmView(JumpQuestionText, () => AbandonClickedMsg(msg), () =>
        {
            GameHelper.CoordinateJumpMarkerPos(place.X, place.Y, isServerUnitToClientUnit: true);
            AbandonClickedMsg(msg);
        });
    }

    public void AbandonClickedMsg(ScrollMsgClip? msg)
    {
        if (msg == null)
            CoreUtils.logService.Error("AbandonClickedMsg -> msg is null:{0}", true);
        else if (!m_clickMsgs.Remove(msg))
            CoreUtils.logService.Error("AbandonClickedMsg -> msg is uninclude:{0}", msg.msg);
    }

    /// <summary>
    /// The alert is kept because OnLinkTextClick checks whether it is open and DropQuestion
    /// destroys it; a further call replaces the one they watch.
    /// </summary>
    public void PopConfirmView(int detailId, Action? left, Action? right, string? title = null) =>
        m_question = Alert.CreateAlert(detailId, title).SetLeftButton(left).SetRightButton(right).Show();

    /// <returns>In server units.</returns>
    private static Vector2? ReadPlace(string? argument) => argument?.Split(',') is [var first, var second]
        && long.TryParse(first, CultureInfo.InvariantCulture, out var x) && long.TryParse(second, CultureInfo.InvariantCulture, out var y)
            ? new Vector2(x, y)
            : null;

    private void DropQuestion()
    {
        m_question?.DestroySelf();
        m_clickMsgs.Clear();
    }
}
