namespace Client;

/// <summary>A card for all levels of a talent, which nothing opens.</summary>
public partial class UI_Item_TalentSpecialPop_SubView
{
    protected override void BindEvent() => m_btn_closeButton_GameButton.OnClick(() => gameObject.SetActive(false));
}
