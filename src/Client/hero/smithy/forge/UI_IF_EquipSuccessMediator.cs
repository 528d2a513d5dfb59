/*
 * Shows the piece passed as view data, with its talent if it has one, and closes at once if the
 * data is anything else.
 */
namespace Client;

/// <summary>Presents a piece that has just been forged. When it closes, the piece flies to the bag.</summary>
public sealed class UI_IF_EquipSuccessMediator(SceneObject go) : WindowMediator<UI_IF_EquipSuccessView>(go)
{
    public override void WinClose()
    {
        // A window that closed for lack of a piece fails this test too and starts no flight.
        // Without a GlobalEffectMediator the flight is left out.
        if (view.data is EquipItemInfo item)
            FindMediator<GlobalEffectMediator>()?.FlyItemEffect(item.ItemID, 0, view.m_UI_Model_Equip.m_root_RectTransform);
    }

    protected override void InitData()
    {
        if (view.data is not EquipItemInfo item)
        {
            Close();
            return;
        }

        view.m_UI_Model_Equip.Init(item);
        view.m_lbl_name_LanguageText.text = ItemTips.NameOf(Data.Get<ItemDefine>(item.ItemID));
        view.m_lbl_talentName_LanguageText.SetVisible(item.Exclusive != 0);
        if (Data.Find<HeroTalentTypeDefine>(item.Exclusive) is not { } talent)
            return;

        view.m_lbl_talentName_LanguageText.text = EquipLooks.TalentTitle(talent);
        ClientUtils.LoadSprite(view.m_img_talent_PolygonImage, talent.equipIcon);
    }
}
