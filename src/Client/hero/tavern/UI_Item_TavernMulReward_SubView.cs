/*
 * Fills a grid cell from one reward, looked up among the heroes or the items by its type, and if
 * asked plays its entrance. An id that the table lacks hides both pictures and leaves the count
 * with an empty name.
 */
namespace Client;

/// <summary>A hero or an item with its count, in the grid of an opening of many chests. It keeps its place while it is hidden.</summary>
public partial class UI_Item_TavernMulReward_SubView
{
    private const float TipOffset = 50;

    public void Show(TavernRewardItemData data, bool isAnimated)
    {
        var reward = data.rewardData;
        var hero = reward.RewardType == EnumRewardType.Hero ? Data.Find<HeroDefine>(reward.Id) : null;
        var item = reward.RewardType == EnumRewardType.Hero ? null : Data.Find<ItemDefine>(reward.Id);
        m_pl_rect_Animator.SetVisible(true);
        m_UI_Model_CaptainHeadBtn.SetVisible(hero != null);
        m_UI_Model_Item.SetVisible(item != null);
        m_UI_Model_Item.Refresh(item);
        if (hero != null)
            m_UI_Model_CaptainHeadBtn.m_UI_Model_CaptainHead.SetHero(hero.hero_id);
        m_lbl_count_LanguageText.text = ClientUtils.FormatComma(reward.Number);

        var name = hero != null ? Text(hero.l_nameID) : item != null ? ItemTips.NameOf(item) : "";
        void ShowTip() => ItemTips.Show(name, m_root_RectTransform, TipOffset);
        m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(ShowTip);
        m_UI_Model_CaptainHeadBtn.m_btn_languageButton_GameButton.OnClick(ShowTip);
        if (!isAnimated)
            return;

        // The grade picks both effect and sound: 0 takes the first effect and Multi_1, 2 the third
        // effect and the sound two values later. The sounds must therefore stay consecutive in
        // their enum, in the order of the effects.
        var grade = TavernRewards.GradeOf(data.Quality);
        m_pl_rect_Animator.Play("Open");
        ClientUtils.UIAddEffect(RS.TavernBoxShowEffect[grade], m_pl_effect.Object, autoRemove: true, removeTime: 1);
        AudioManager.Instance.PlaySound(AudioEvent.UILotterySonvelEvent_Multi_1 + grade);
    }
}
