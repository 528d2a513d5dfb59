namespace Client;

// One row of the notice board's list.
public partial class UI_Item_NoticeBtn_SubView
{
    private ClientNoticeBoardDataItem? itemData;
    private Action<ClientNoticeBoardDataItem>? callBack;

    public void SetNotice(ClientNoticeBoardDataItem notice, Action<ClientNoticeBoardDataItem> onClick)
    {
        (itemData, callBack) = (notice, onClick);
        m_lbl_name_LanguageText.text = notice.title;
        m_pl_Hot.Object.SetActive(notice.is_hot);
        if (LabelOf(notice.NoticeBoardDataType) is not var (sprite, textId))
        {
            Log.Error("item类型为none");
            return;
        }

        ClientUtils.LoadSprite(m_Img_label_PolygonImage, sprite);
        m_lbl_category_LanguageText.text = LanguageUtils.getText(textId);
    }

    public void ShowSelection(ClientNoticeBoardDataItem? selected)
    {
        var isSelected = itemData?.id == selected?.id;
        m_img_bg_PolygonImage.Object.SetActive(!isSelected);
        m_img_bgActive_PolygonImage.Object.SetActive(isSelected);
        m_img_new_PolygonImage.Object.SetActive(itemData?.IsUnreadNew(NoticeBoardProxy.RoleId) == true);
        if (ColorHelper.Instance is { } colors)
            m_lbl_name_LanguageText.Color = colors.GetColor(isSelected ? ColorEnumType.Selected : ColorEnumType.GuildResPointStone);
    }

    protected override void BindEvent() => m_img_bg_GameButton.AddClickEvent(() => callBack?.Invoke(itemData!));

    private static (string Sprite, int TextId)? LabelOf(EnumNoticeBoardDataType category) => category switch
    {
        EnumNoticeBoardDataType.Event => (RS.NoticeBoardEventIcon, 1940010),
        EnumNoticeBoardDataType.Bulletin => (RS.NoticeBoardBulletinIcon, 1940011),
        EnumNoticeBoardDataType.News => (RS.NoticeBoardNewsIcon, 1940012),
        _ => null,
    };
}
