namespace Client;

/// <summary>One attribute of a piece of equipment.</summary>
public partial class UI_Model_EquipAtt_SubView
{
    private const int AttributeText = 182063, BonusText = 500783;

    /// <summary>The share of the value, to the nearest half.</summary>
    public static float BonusOf(int value, float factor) => MathF.Round(value * factor * 2, MidpointRounding.ToEven) / 2;

    /// <summary>This row and its copies show all attributes of the piece.</summary>
    public void ShowAll(EquipDefine equipment, float factor) => this.Repeat(
        Math.Min(equipment.att.Count, equipment.attAdd.Count), (row, i) => row.SetAttInfo(equipment.att[i], equipment.attAdd[i], factor));

    /// <summary>A factor above 0 adds the bonus of a talent. An attribute without a name hides the row.</summary>
    public void SetAttInfo(int attId, int value, float factor)
    {
        if (Data.Find<EquipAttDefine>(attId) is not { l_nameID: not 0 } attribute)
        {
            this.SetVisible(false);
            return;
        }

        m_lbl_equipAtt_LanguageText.Set(AttributeText, Text(attribute.l_nameID), value);
        m_lbl_plus_LanguageText.SetVisible(factor > 0);
        m_lbl_plus_LanguageText.Set(BonusText, BonusOf(value, factor));
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, attribute.icon);
        m_img_icon_PolygonImage.Color = Color.TryParse(attribute.color, out var tint) ? tint : Color.White;
    }
}
