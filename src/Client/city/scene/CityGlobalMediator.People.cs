namespace Client;

// Tells the builders, citizens and soldiers what happens in the city.
public sealed partial class CityGlobalMediator
{
    /// <summary>Nobody comes out while the city changes its age.</summary>
    internal bool HidesPeople { get; set; }

    public void StartBuilder()
    {
        if (HidesPeople || CityBuildingContainer == null)
            return;

        // Later(city): m_npcManager.StartNPC();
        foreach (var rid in View.m_isViewCityID.Where(rid => rid != Player.Rid))
            ForCity(rid, city => ShowPeopleOf(city, true));
    }

    public void StopBuilder()
    {
        // Later(city): m_npcManager.HideNPC();
        foreach (var city in City.OtherCityDic.Values.Where(city => city.rid != Player.Rid))
            ShowPeopleOf(city, false);
    }

    public void clearBuilder() { } // Later(city): m_npcManager.ClearNPC();

    public void CreateRunCitizen() { } // Later(city): m_npcManager.CreateRunCitizen();

    private static void ShowPeopleOf(CityObjData city, bool isShown) { }

    private static void LetPeopleRun(CityObjData city) { }

    private void ListenToPeople() { }

    private void InitPeople() { }

    private void AddHideSprite(SceneObject model) { }

    private void CreateTrainSoldiers() { }

    private void RemoveTrainSoldier(long index) { }

    private void WorkAssignAfterBuildInfoChange(List<CityBuildingInfo> changed) { }

    private void BuildMovedDownBefore(long index) { }

    private void BuildMovedDownAfter(long index) { }

    private void ShowCellsToPeople() { }
}
