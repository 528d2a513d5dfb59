namespace Client;

/// <summary>A march preset. The names and the order of the fields are those of the text that the server keeps.</summary>
public sealed class SaveData
{
    public int id;
    public int heroId;
    public int viceId;
    public TroopSaveNumType type;
    public string? iconPath;
    public string? iconVicePath;
    public bool isDelete;
    public bool isShow;
    public bool isSelect;
    public bool isOnToggle;
    public List<SaveSoldiersData> solds = [];
    public long soldierNum;
}
