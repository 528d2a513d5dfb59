/*
 * Registers named readings of the player's goods and surroundings in a ScriptNumbers. Each looks
 * up its source when it is called and so gives the state of that moment; only groves, heard and
 * item use the word they are given.
 */
using Client;

namespace Launcher;

/// <summary>The player's exact numbers, which the screen shows only rounded.</summary>
internal static class PlayerReadings
{
    private static CurrencyProxy Purse => Proxy<CurrencyProxy>();

    public static void AddTo(ScriptNumbers numbers)
    {
        numbers.Readings["food"] = _ => Purse.Food;
        numbers.Readings["wood"] = _ => Purse.Wood;
        numbers.Readings["stone"] = _ => Purse.Stone;
        numbers.Readings["gold"] = _ => Purse.Gold;
        numbers.Readings["gems"] = _ => Purse.Gem;
        numbers.Readings["power"] = _ => Proxy<PlayerProxy>().Power;
        numbers.Readings["fog"] = _ => FogOfWar.FogNumber;
        numbers.Readings["view"] = _ => (long)Global<GlobalViewLevelMediator>().GetViewLevel();
        // Hidden fields are left out, and a sprite exactly at the given distance still counts.
        numbers.Readings["groves"] = reach => Scene.FindComponents<SpriteField>(activeOnly: true).SelectMany(field => field.Sprites)
            .Count(each => (each.Sprite.Name.Contains("_grove_") || each.Sprite.Name.Contains("_tree_"))
                && Vector2.Distance(each.Place.XZ(), Proxy<CityBuildingProxy>().RolePos) <= int.Parse(reach));
        // Readings are whole numbers, so the green part is given in hundredths: 0.856 reads as 86.
        numbers.Readings["light"] = _ => (long)MathF.Round(ShaderGlobals.Values.GetColor("_SpriteColor").G * 100);
        numbers.Readings["heard"] = name => Audio.Audible.Count(sound => sound == name);
        numbers.Readings["item"] = id => Proxy<BagProxy>().GetItemNum(int.Parse(id));
        numbers.Readings["time"] = _ => ServerNow;
    }
}
