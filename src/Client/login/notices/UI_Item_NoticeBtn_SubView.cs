/*
 * Draws one notice as a list row: title, marks, selection colours and a category label looked up
 * by LabelOf. It keeps no state, so the board calls SetNotice again after each selection.
 */
namespace Client;

// One row of the notice board's list.
public partial class UI_Item_NoticeBtn_SubView
{
    public void SetNotice(ClientNoticeBoardDataItem notice, bool isSelected)
    {
        m_lbl_name_LanguageText.text = notice.title;
        m_pl_Hot.SetVisible(notice.is_hot);
        m_img_bg_PolygonImage.SetVisible(!isSelected);
        m_img_bgActive_PolygonImage.SetVisible(isSelected);
        m_img_new_PolygonImage.SetVisible(notice.IsUnreadNew(NoticeBoardProxy.RoleId));
        if (ColorHelper.Instance is { } colors)
            m_lbl_name_LanguageText.Color = colors.GetColor(isSelected ? ColorEnumType.Selected : ColorEnumType.Ordinary);
        // LabelOf gives null for None, the category of a notice whose type text is unknown. By
        // then the title and marks are set; only the category icon and its text are left
        // untouched.
        if (LabelOf(notice.NoticeBoardDataType) is not var (sprite, textId))
        {
            Log.Error("item类型为none");
            return;
        }

        ClientUtils.LoadSprite(m_Img_label_PolygonImage, sprite);
        m_lbl_category_LanguageText.Set(textId);
    }

    private static (string Sprite, int TextId)? LabelOf(EnumNoticeBoardDataType category) => category switch
    {
        EnumNoticeBoardDataType.Event => (RS.NoticeBoardEventIcon, 1940010),
        EnumNoticeBoardDataType.Bulletin => (RS.NoticeBoardBulletinIcon, 1940011),
        EnumNoticeBoardDataType.News => (RS.NoticeBoardNewsIcon, 1940012),
        _ => null,
    };
}
