using System.Text.Json;

namespace Client;

/// <summary>The dots on what the forge could make, until the player dismisses them for the day.</summary>
internal sealed class ForgeDots(BagProxy bag)
{
    private List<int> m_dismissed = [];

    private static string Key => $"{Proxy<PlayerProxy>().StoredName}forgeEquipIgnoreRedDot";

    public bool IsAnyReady => Data.All<EquipDefine>().Any(row =>
        IsShown(row.itemID) && row.makeMaterial.Zip(row.makeMaterialNum).All(need => bag.GetItemNum(need.First) >= need.Second));

    public bool IsShown(int equipID) => !m_dismissed.Contains(equipID);

    /// <summary>Loads the dots that this role has dismissed today.</summary>
    public void Load()
    {
        try
        {
            var stored = Preferences.GetString(Key);
            m_dismissed = stored == "" ? [] : JsonSerializer.Deserialize<List<int>>(stored) ?? [];
        }
        catch (JsonException)
        {
            Clear();
        }
    }

    public void Dismiss(int equipID)
    {
        if (!IsShown(equipID))
            return;

        m_dismissed.Add(equipID);
        Preferences.SetString(Key, JsonSerializer.Serialize(m_dismissed));
        Notify(CmdConstant.EquipForgeRedDotChange);
    }

    public void Clear()
    {
        m_dismissed.Clear();
        Preferences.SetString(Key, "");
    }
}
