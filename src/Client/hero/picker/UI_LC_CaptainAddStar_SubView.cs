namespace Client;

/// <summary>A row of three items that feed a hero's star.</summary>
public partial class UI_LC_CaptainAddStar_SubView
{
    public UI_Item_CaptainAddStarItem_SubView[] CaptainAddStarItemList => field ??=
        [m_UI_Item_CaptainAddStarItem_1, m_UI_Item_CaptainAddStarItem_2, m_UI_Item_CaptainAddStarItem_3];
}
