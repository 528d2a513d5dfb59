/*
 * Fills the letter about a captured or lost pass or temple. Refresh sets title and text from the
 * first mail, then reads the place's id from the first string of the body. Without an id or a
 * known look, the building panel is hidden and nothing more is set; otherwise the name, the icon,
 * a temple's bonuses and the link to the place follow.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance has taken or lost a pass or a holy place, with what that place gives.</summary>
public partial class UI_Item_MailType15_SubView : IMailBody
{
    private const int MostBonuses = 2, UnitsPerPosition = 6;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_Content_LanguageText.text = MailTexts.BodyOf(mails[0], kind);
        var isTemple = mails[0].Type is MailType.KMailTempleCaptureNotice or MailType.KMailTempleLostNotice;
        var isNamed = int.TryParse(MailBody.Of(mails[0]).emailContents.FirstOrDefault(), out var id);
        // A failed parse leaves id at 0, so the lookup is made only when the body really named a
        // place.
        var look = isNamed ? PlaceLook.Of(isTemple ? EntityType.KEntityTypeTemple : EntityType.KEntityTypePass, id) : null;
        m_pl_build.SetVisible(look != null);
        if (look is not var (name, icon))
            return;

        m_lbl_name_LanguageText.text = name;
        if (icon.Length > 0)
            ClientUtils.LoadSprite(m_icon_build_PolygonImage, icon);
        m_lbl_mes_LanguageText.SetVisible(!isTemple);
        // A pass leaves this list empty, so Repeat is asked for no rows.
        var bonuses = isTemple ? Data.Get<TempleDefine>(id).buff ?? [] : [];
        m_UI_Item_WorldObjectInfoBuffItem.Repeat(Math.Min(bonuses.Count, MostBonuses),
            (line, i) => line.RefreshBuff(Data.Find<NormalStatusDefine>(bonuses[i])));

        var place = Data.Find<StaticObjectConfigDefine>(id) ?? new();
        // Table positions are divided by six for the link: a PosX of 1230 becomes 205.
        m_UI_Model_Link.SetPlace(place.PosX / UnitsPerPosition, place.PosY / UnitsPerPosition);
    }
}
