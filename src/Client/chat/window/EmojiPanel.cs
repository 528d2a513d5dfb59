/*
 * Opens and closes the emoji page area under the chat input and fills it from the config tables.
 * Show is the one way in and out: it moves the content above and, on opening, calls
 * SetCurrentEmojiGroup for the page last chosen. That method rebuilds the cells through Fill and
 * the tabs, whose clicks lead back to it. A tapped emoji goes to the callback given at
 * construction, and the panel stays open.
 */
using Engine.UI;

namespace Client;

/// <summary>The pages of emoji and stickers under the input. Holding one shows it large.</summary>
internal sealed class EmojiPanel
{
    private const string WideRows = "1";
    private const int InWideRow = 8, InNarrowRow = 4;
    private const float Margin = 8, NameHeight = 22;

    private readonly UI_Win_ChatView m_view;
    private readonly Action<ChatEmojiDefine> m_chosen;
    /// <summary>
    /// Counts from 1, while the arrays of pages and tabs count from 0. It outlives closing, so the
    /// panel reopens on the same page.
    /// </summary>
    private int m_group = 1;

    public EmojiPanel(UI_Win_ChatView view, Action<ChatEmojiDefine> chosen)
    {
        (m_view, m_chosen) = (view, chosen);
        view.m_btn_emoji_GameButton.OnClick(() => Show(!IsShown));
        view.m_btn_emojimask_GameButton.OnClick(() => Show(false));
    }

    /// <summary>Of each page, its tab's picture and the kind of its rows.</summary>
    private static List<string>[] Pages =>
        [.. new[] { Data.Config.chatEmojiGroup1, Data.Config.chatEmojiGroup2,
            Data.Config.chatEmojiGroup3 }.Take(Data.Config.chatEmojiGroupNum)];

    private bool IsShown => m_view.m_pl_emoji.Object.Active;

    public void Show(bool isShown)
    {
        // Callers hide the panel without checking its state, so an unchanged state must cost
        // nothing and must not rebuild the page.
        if (isShown == IsShown)
            return;

        m_view.m_pl_emoji.SetVisible(isShown);
        m_view.m_btn_emojimask_GameButton.SetVisible(isShown);
        // Lifts the lower edge of the area above by the panel's height, so that the panel does not
        // cover it; 0 puts it back.
        m_view.m_pl_above.OffsetMin = new Vector2(0, isShown ? m_view.m_pl_emoji.Height : 0);
        if (isShown)
            SetCurrentEmojiGroup(m_group);
    }

    private void SetCurrentEmojiGroup(int group)
    {
        m_group = group;
        var (pages, emoji, grid) = (Pages, ChatMarkup.GetEmojiGroup()[group], m_view.m_grid_GridLayoutGroup);
        // Rounding down keeps a full row within the width: 700 wide with 8 in a row gives 87, and
        // 8 cells take 696, where 88 would need 704.
        grid.CellSize = new Vector2(MathF.Floor(grid.Object.Rect()!.Width / (pages[group - 1][1] == WideRows ? InWideRow : InNarrowRow)));
        m_view.m_UI_Item_ChatEmoji.Repeat(emoji.Count, (cell, i) => Fill(cell, emoji[i]));
        m_view.m_sv_emoji_ScrollRect.Content!.AnchoredPosition = Vector2.Zero;
        m_view.m_UI_Item_ChatEmojiMenu.Repeat(pages.Length, (tab, i) =>
        {
            ClientUtils.LoadSprite(tab.m_img_emoji_PolygonImage, pages[i][0]);
            tab.m_img_select_PolygonImage.SetVisible(i + 1 == group);
            tab.m_btn_emoji_GameButton.OnClick(() =>
            {
                // Tapping the current tab does nothing; a rebuild would throw the scroll position
                // back to the top.
                if (i + 1 != m_group)
                    SetCurrentEmojiGroup(i + 1);
            });
        });
    }

    private void Fill(UI_Item_ChatEmoji_SubView cell, ChatEmojiDefine emoji)
    {
        var preview = m_view.m_UI_Model_ChatEmojiPreview.Object;
        ClientUtils.LoadSprite(cell.m_btn_emoji_PolygonImage, emoji.imgPath);
        // A named emoji leaves 22 at the bottom for its label, a nameless one only the usual
        // margin.
        cell.m_btn_emoji_PolygonImage.RectTransform.OffsetMin = new Vector2(Margin, emoji.l_nameId == 0 ? Margin : NameHeight);
        cell.m_lbl_name_LanguageText.SetVisible(emoji.l_nameId != 0);
        cell.m_lbl_name_LanguageText.Set(emoji.l_nameId);
        cell.m_btn_emoji_GameButton.OnOrder(() => m_chosen(emoji));
        cell.m_btn_hold_LongClickButton.releaseAction = () => preview.SetActive(false);
        cell.m_btn_hold_LongClickButton.action = () =>
        {
            // All cells share one preview, so it gets its picture and place at each hold before it
            // is shown.
            StickerPicture.Show(m_view.m_img_preview_PolygonImage, m_view.m_spin_preview_SkeletonGraphic, emoji);
            preview.Position = cell.gameObject.Position;
            preview.SetActive(true);
        };
    }
}
