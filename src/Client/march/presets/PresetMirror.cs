/*
 * Writes a preset under four preference keys and removes them again. Both methods build the keys
 * with Key, so a new part has to be added to each of them.
 */
namespace Client;

/// <summary>The copy of each preset in the player's preferences.</summary>
internal static class PresetMirror
{
    private const string Hero = "hero", Vice = "vice", SoldierIds = "soldierId", SoldierCounts = "soldierNum";

    public static void Write(SaveData preset)
    {
        Preferences.SetInt(Key(preset.id, Hero), preset.heroId);
        Preferences.SetInt(Key(preset.id, Vice), preset.viceId);
        // Ids and counts are two lists in the same order: the second count belongs to the second
        // id.
        TroopHelp.SetStringArray(Key(preset.id, SoldierIds), [.. preset.solds.Select(kind => $"{kind.id}")]);
        TroopHelp.SetStringArray(Key(preset.id, SoldierCounts), [.. preset.solds.Select(kind => $"{kind.num}")]);
        Preferences.Save();
    }

    public static void Delete(int presetId)
    {
        foreach (var part in new[] { Hero, Vice, SoldierIds, SoldierCounts })
            Preferences.Delete(Key(presetId, part));
    }

    /// <summary>
    /// The player's name keeps the presets of several players apart: for Ann, the captain of preset
    /// 3 is under Ann_3_hero.
    /// </summary>
    private static string Key(int presetId, string part) => $"{Proxy<PlayerProxy>().StoredName}_{presetId}_{part}";
}
