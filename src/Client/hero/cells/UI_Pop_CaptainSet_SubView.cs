namespace Client;

/// <summary>The head of the hero who leads one of the player's marches, at the screen's edge while that is out of view.</summary>
public partial class UI_Pop_CaptainSet_SubView
{
    public ArmyLandObjData? ArmyData { get; set; }

    public void Show(ArmyLandObjData armyData, Action<ArmyLandObjData>? clickAction)
    {
        ArmyData = armyData;
        m_UI_Model_CaptainHead.SetHero(armyData.mainHeroId);
        m_btn_ck_GameButton.OnClick(() => clickAction?.Invoke(ArmyData));
    }
}
