/*
 * Fills one row of a chest's preview. RefreshItem deals the row's rewards out to the five cells in
 * order, and Show turns a cell into either a hero's portrait or an item's icon, with a tap that
 * opens the matching tip.
 */
namespace Client;

/// <summary>Five of the heroes and items that a chest of the tavern can give.</summary>
public partial class UI_LC_TavernReward_SubView
{
    private const float TipOffset = 23;

    private UI_Item_PreviewReward_SubView[] Cells =>
        [m_UI_Item_PreviewReward1, m_UI_Item_PreviewReward2, m_UI_Item_PreviewReward3, m_UI_Item_PreviewReward4, m_UI_Item_PreviewReward5];

    public void RefreshItem(BoxPreviewRewardData rewardData) =>
        Cells.Fill(rewardData.DataList.Count, (cell, i) => Show(cell, rewardData.DataList[i]));

    private static void Show(UI_Item_PreviewReward_SubView cell, RewardData reward)
    {
        // Heroes and items have separate tables, so the reward's type decides which one the id
        // belongs to. A hero that is not found leaves null here, and the id is then tried as an
        // item.
        var hero = reward.RewardType == EnumRewardType.Hero ? Data.Find<HeroDefine>(reward.Id) : null;
        cell.m_UI_Model_Item.SetVisible(hero == null);
        cell.m_UI_Model_CaptainHeadBtn.SetVisible(hero != null);
        if (hero != null)
        {
            var button = cell.m_UI_Model_CaptainHeadBtn;
            button.m_UI_Model_CaptainHead.SetIcon(hero.heroIcon);
            button.m_UI_Model_CaptainHead.SetRare(hero.hero_quality);
            button.m_btn_languageButton_GameButton.OnClick(() => ItemTips.Show(Text(hero.l_nameID), cell.m_root_RectTransform, TipOffset));
        }
        else if (Data.Find<ItemDefine>(reward.Id) is { } item)
        {
            cell.m_UI_Model_Item.Refresh(item);
            cell.m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(() => PropTip.Show(item.item_id, cell.gameObject));
        }
    }
}
