/*
 * Shows the mail's text with the icon of the finished study and a button that opens the research
 * window at that study's type.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance has finished a study.</summary>
public partial class UI_Item_MailType10_SubView : IMailBody
{
    private const int NoAllianceText = 732029;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_mes_LanguageText.text = MailTexts.BodyOf(mails[0], kind);
        // The row id is put together from TechId and Level: 203 at level 4 gives 200000 + 20300 +
        // 4 = 220304. Other content or an id without a row gives null, which hides icon and
        // button.
        var study = MailBody.Of(mails[0]).content is GuildTechnologyFinishContent done
            ? Data.Find<AllianceStudyDefine>((int)(done.TechId / 100 * 100000 + done.TechId * 100 + done.Level))
            : null;
        m_img_icon_PolygonImage.SetVisible(study != null);
        m_btn_go.SetVisible(study != null);
        if (study == null)
            return;

        ClientUtils.LoadSprite(m_img_icon_PolygonImage, study.icon);
        m_btn_go.m_btn_languageButton_GameButton.OnClick(() =>
        {
            // Asked at the tap, since the player may have left the alliance after the mail came.
            if (Proxy<AllianceProxy>().HasJoinGuild())
                UI.s_AllianceResearchMain.Show(new GOScrptGuide(EnumTaskType.None, study.studyType));
            else
                Tip.CreateTip(NoAllianceText).Show();
        });
    }
}
