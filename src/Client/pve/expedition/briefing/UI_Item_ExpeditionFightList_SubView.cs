namespace Client;

/// <summary>How a slot for a troop can be used.</summary>
public enum FightTroopViewType
{
    Normal,
    Lock,
}

/// <summary>One of the player's slots in a stage: empty, taken by a captain, or locked.</summary>
public partial class UI_Item_ExpeditionFightList_SubView
{
    public void SetViewType(FightTroopViewType type)
    {
        m_img_key_PolygonImage.SetVisible(type == FightTroopViewType.Lock);
        m_img_normal_GameButton.SetInteractable(type == FightTroopViewType.Normal);
    }

    public void SetTroop(HeroProxy.Hero? hero)
    {
        m_UI_Model_CaptainHead.SetVisible(true);
        m_UI_Model_CaptainHead.SetHero(hero, hero?.level ?? 0);
        m_btn_reduce_GameButton.SetVisible(true);
    }

    public void RemoveTroop()
    {
        m_UI_Model_CaptainHead.SetVisible(false);
        m_btn_reduce_GameButton.SetVisible(false);
    }

    public void SetSelected(bool isSelected) => m_img_select_PolygonImage.SetVisible(isSelected);

    public void AddAddListener(Action added) => m_img_normal_GameButton.OnClick(added);

    public void AddRemoveListener(Action removed) => m_btn_reduce_GameButton.OnClick(removed);
}
