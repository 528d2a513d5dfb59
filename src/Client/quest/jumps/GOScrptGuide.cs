namespace Client;

/// <summary>
/// Tells the window or menu that a jump opens what to show and where to point. The receiver gives the values their meaning.
/// </summary>
public sealed class GOScrptGuide(EnumTaskType taskType, int param1 = 0, int param2 = 0, string? menuItemName = null)
{
    public EnumBuildingGroupType buildingGroupkType;
    public EnumTaskType taskType = taskType;
    public int param1 = param1;
    public int param2 = param2;
    public string? menuItemName = menuItemName;

    public GOScrptGuide(EnumBuildingGroupType buildingGroupkType) : this(EnumTaskType.None) => this.buildingGroupkType = buildingGroupkType;
}
