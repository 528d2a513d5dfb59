/*
 * Puts a menu beside a message's bubble, to copy, answer, delete or report it. Open loads the
 * prefab, binds the buttons and then wraps the menu in a help tip. A tapped button goes through
 * Offer, which closes that tip before it acts.
 */
using Engine.UI;

namespace Client;

/// <summary>What the board does for the menu of a message.</summary>
public sealed record MessageActions(Action Reply, Action Delete, bool CanDelete);

/// <summary>What can be done with a message of the board. It stands beside it in a help tip.</summary>
public partial class UI_Pop_GuildMessageMenu_SubView
{
    private const int DeleteText = 730353, ReportText = 300142;
    private const string BoldEnd = "</b>";

    private HelpTip? m_tip;

    public static void Open(PolygonImage bubble, BoardRow row, MessageActions actions) =>
        CoreUtils.assetService.Instantiate(VIEW_NAME, go =>
        {
            // The prefab arrives in a callback, and the bubble may have gone by then, leaving the
            // tip nothing to point at.
            if (bubble.IsMissing())
            {
                CoreUtils.assetService.Destroy(go);
                return;
            }

            var menu = go.ViewAs<UI_Pop_GuildMessageMenu_SubView>();
            menu.Bind(row, actions);
            menu.m_tip = HelpTip.CreateTip(go, go.Rect()!.Size, bubble.RectTransform).SetStyle(HelpTipData.Style.arrowLeft)
                .SetOffset(bubble.RectTransform.Width / 2).Show();
        });

    /// <summary>
    /// Keeps what follows the last closing bold tag: with the four-character tag at 6, the copy
    /// begins at 10. Without one the index is -1 and the text stays whole.
    /// </summary>
    private static string Copied(string content) =>
        content.LastIndexOf(BoldEnd, StringComparison.Ordinal) is >= 2 and var end ? content[(end + BoldEnd.Length)..] : content;

    private void Bind(BoardRow row, MessageActions actions)
    {
        Offer(m_UI_copy, () => Device.Clipboard = Copied(row.Content));
        Offer(m_UI_rep, actions.Reply);
        Offer(m_UI_del, () => Alert.CreateAlert(DeleteText).SetLeftButton().SetRightButton(actions.Delete).SetDestructive().Show());
        Offer(m_UI_report, () => UIHelper.Reporting(row.Author.rid, row.AuthorName, row.Content, Text(ReportText)));
        m_UI_del.Enable(actions.CanDelete);
    }

    /// <summary>
    /// The field is read at the tap, so Bind can run before the tip exists.
    /// </summary>
    private void Offer(MiniButtonSubView button, Action action) => button.OnClick(() =>
    {
        m_tip?.Close();
        action();
    });
}
