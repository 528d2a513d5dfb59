using Engine.Typography;

namespace Client;

/// <summary>A message of the board with its author. A tap on its bubble opens the menu.</summary>
public partial class UI_Item_GuildMessage_SubView
{
    private const int OwnNameText = 730365, FloorText = 730334;

    public void Show(BoardRow row, Action<PolygonImage> tapped)
    {
        var (message, author) = (row.Message, row.Author);
        var time = Dates.DayOfYearAndTime(ServerTimeModule.Instance.ConvertToUTCTime(message.sendTime));
        m_UI_PlayerHead.LoadPlayerIcon(author.headId);
        m_lbl_playerName_LanguageText.text = AllianceProxy.FormatGuildName(
            RichText.Escape(row.AuthorName), author.guildAbbName, author.rid == Proxy<PlayerProxy>().Rid ? OwnNameText : 0);
        m_lbl_date_LanguageText.text = row.Reply == null ? Text(FloorText, message.floorId, time) : time;
        m_lbl_messageText_LanguageText.text = RichText.Escape(row.Content);
        m_btn_rep_GameButton.OnClick(() => tapped(m_btn_rep_PolygonImage));
        m_btn_translation_GameButton.OnClick(() => Translate(row.Content));
    }

    /// <summary>The first tap translates the text, the next brings it back.</summary>
    private void Translate(string content)
    {
        if (m_lbl_messageText_LanguageText.text == RichText.Escape(content))
            ClientUtils.TranslatorSDK(m_lbl_messageText_LanguageText);
        else
            m_lbl_messageText_LanguageText.text = RichText.Escape(content);
    }
}
