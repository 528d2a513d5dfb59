using Protomsg;

namespace Client;

/// <summary>One benefit of a VIP level.</summary>
public partial class UI_Item_VipBuffListItem_SubView
{
    private const int PlainNumber = 1;

    /// <summary>Percentages are stored in tenths, and the free building time in seconds.</summary>
    public static string ValueOf(VipAttDefine row) => Data.Find<BuffTypeDefine>(row.att) switch
    {
        null => "",
        _ when row.att == (int)PlayerExtendAttribute.KExtendAttrVipAccelerateBuilding => $"{row.add / 60}",
        var type => (row.add >= 1 ? "+" : "") + (type.number_percent == PlainNumber ? $"{row.add}" : $"{ClientUtils.FormatPercent(row.add / 10m)}%"),
    };

    public void Show(VipAttDefine row)
    {
        m_lbl_buff_LanguageText.Set(row.l_attID, ValueOf(row));
        m_img_new_PolygonImage.SetVisible(row.newSign == 1);
    }
}
