/*
 * Shows a map marker that an officer has set, read from the first mail. Refresh resolves the
 * marker's kind in the table, fills the text with the officer, the marker's name and any remark,
 * and gives the button a jump to the spot.
 */
using Protomsg;

namespace Client;

/// <summary>An officer has marked a place on the map.</summary>
public partial class UI_Item_MailType20_SubView : IMailBody
{
    private const int WithRemark = 700024;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        var news = MailBody.Of(mails[0]).content as AddGuildLabelContent;
        // A body of another kind, a missing position and an unknown label all end as null here, so
        // one test hides the panel.
        var type = news?.Data?.Pos == null ? null : Data.Find<MapMarkerTypeDefine>((int)news.Data.LabelId);
        m_pl_marker.SetVisible(type != null);
        if (type == null || news?.Data is not { } marker)
            return;

        ClientUtils.LoadSprite(m_img_icon_PolygonImage, type.iconImg);
        var name = Text(type.l_nameId);
        m_lbl_mes_LanguageText.text = MailTokens.Fill(Text(kind.l_mesID),
        [
            MailTokens.NameArgument("", MailBody.Plain(news.Name)),
            marker.Content.Length > 0 ? Text(WithRemark, name, MailBody.Plain(marker.Content)) : name, "",
        ]);
        // The position is handed over in server units, hence the flag that asks for conversion.
        m_btn_go.m_btn_languageButton_GameButton.OnClick(() =>
        {
            GameHelper.CoordinateJumpMarkerPos(marker.Pos.X, marker.Pos.Y, isServerUnitToClientUnit: true);
            UI.s_Email.Close();
        });
    }
}
