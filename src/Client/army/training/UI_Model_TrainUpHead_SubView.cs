/*
 * Draws a soldier's head and name, either both from its table row through Show or each from a
 * given value.
 */
namespace Client;

/// <summary>A kind of soldier with its name.</summary>
public partial class UI_Model_TrainUpHead_SubView
{
    public void Show(TroopDefine kind)
    {
        SetHead(SoldierProxy.GetArmyHeadIcon(kind));
        SetName(Text(kind.name));
    }

    public void SetHead(string icon) => ClientUtils.LoadSprite(m_img_army_icon_PolygonImage, icon);

    public void SetName(string name) => m_lbl_name_LanguageText.text = name;
}
