/*
 * Draws a player's line in one of three forms and returns the height its row needs. SetInfo finds
 * the sender and the line's data, fills the head and name, and switches the sticker, card and
 * bubble on or off, with the bubble for whatever is neither of the others. ShowBubble measures the
 * text and any translation through Fit and sizes the bubble around them. Taps and long presses go
 * back to the caller through ChatLineActions.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>What can be done with a line of the chat.</summary>
public sealed record ChatLineActions(
    ChatTranslations Translations, Action<ContactInfo> ShowPlayer, Action<ContactInfo> Mention, Action<ChatMsg, RectTransform> ShowMenu,
        Action<ChatMsg> OpenShare);

/// <summary>A player's line: head, name, and a bubble, a sticker or a shared card.</summary>
public partial class UI_Item_ChatOther_SubView
{
    private const int TranslatingText = 750035, TranslatedText = 750008;
    private const float AboveBody = 28, BelowBody = 10, WidestText = 370, NarrowestText = 30, TallestText = 400;
    private const float BetweenTexts = 14, StateHeight = 16;

    private static readonly Vector2 s_padding = new(32, 25);

    /// <returns>The row's height.</returns>
    public float SetInfo(ChatType channel, ChatMsg line, ChatLineActions actions)
    {
        // The line's own contact comes first, then what the chat knows. Failing both, a contact
        // with the rid alone lets the head and its handlers work.
        var (sender, data) =
            (line.contactInfo ?? Proxy<ChatProxy>().GetContactInfo(line.rid) ?? new ContactInfo { rid = line.rid }, line.GetData());
        // The data is read as a number for Emoji lines only. If no sticker is found, the line
        // falls back to the bubble.
        var sticker = line.msgType == EnumMsgType.Emoji ? Data.Find<ChatEmojiDefine>((int)data) : null;
        m_UI_Model_PlayerHead.LoadPlayerIcon2(sender.headID);
        m_lbl_name_LanguageText.text = UIHelper.GetChatPlayerName(channel, sender) ?? "";
        m_btn_head_GameButton.OnClick(() => actions.ShowPlayer(sender));
        m_btn_longClick_head_LongClickButton.action = () => actions.Mention(sender);
        StickerPicture.Show(m_img_emoji_PolygonImage, m_spine_emoji_SkeletonGraphic, sticker);
        m_UI_Model_ChatShare.SetVisible(data is ChatShareData);
        m_img_chatbg_PolygonImage.SetVisible(sticker == null && data is not ChatShareData);

        if (sticker != null)
            return AboveBody + m_img_emoji_PolygonImage.RectTransform.Height + BelowBody;
        if (data is not ChatShareData share)
            return AboveBody + ShowBubble(line, actions) + BelowBody;

        m_UI_Model_ChatShare.SetInfo(share, () => actions.OpenShare(line));
        return AboveBody + m_UI_Model_ChatShare.m_root_RectTransform.Height + BelowBody;
    }

    private static Vector2 Fit(Text label, string? text)
    {
        label.text = text ?? "";
        // The width is set first, because the preferred height depends on where the text wraps. A
        // preferred width of 100.4 gives 103, one of 10 gives 30 and one of 600 gives 370.
        label.RectTransform.Size = new Vector2(Math.Clamp(MathF.Ceiling(label.PreferredWidth) + 2, NarrowestText, WidestText), 0);
        return label.RectTransform.Size = label.RectTransform.Size with { Y = Math.Min(label.PreferredHeight, TallestText) };
    }

    private float ShowBubble(ChatMsg line, ChatLineActions actions)
    {
        var (bubble, isAsked) = (m_img_chatbg_PolygonImage.RectTransform, actions.Translations.IsAskedFor(line, out var translation));
        var size = Fit(m_lbl_content_LinkImageText, line.GetMsg());
        m_lbl_tanslatetext_LinkImageText.SetVisible(translation != null);
        // The bubble takes the wider width and both heights: 200 by 40 with a translation of 260
        // by 60 makes 260 by 114, before the padding.
        if (translation != null && Fit(m_lbl_tanslatetext_LinkImageText, translation) is var second)
            size = new Vector2(Math.Max(size.X, second.X), size.Y + BetweenTexts + second.Y);

        bubble.Size = size + s_padding;
        m_lbl_alreadyTrans_LanguageText.SetVisible(isAsked);
        // A line that was asked for but has no translation yet shows the waiting text.
        m_lbl_alreadyTrans_LanguageText.Set(translation == null ? TranslatingText : TranslatedText);
        m_btn_tanslate_GameButton.SetVisible(!isAsked && actions.Translations.IsOffered && line.rid != Proxy<PlayerProxy>().Rid);
        m_btn_tanslate_GameButton.OnClick(() => actions.Translations.Translate(line));
        m_btn_chatFunction_LongClickButton.action = () => actions.ShowMenu(line, bubble);
        // The state label is not counted in the bubble's size, so its height is added while it
        // shows.
        return bubble.Height + (isAsked ? StateHeight : 0);
    }
}
