using Engine.Typography;

namespace Client;

/// <summary>What labels call a march, scout or caravan.</summary>
internal static class TroopNames
{
    private const int WithAlliance = 300161, Caravan = 184002;

    public static bool IsExpedition => GameModeManager.Instance.CurGameMode == GameModeType.Expedition;

    public static string OfOwner(LandObjDataBase march) => RichText.Escape(TroopDataHelp.GetGuildAbbName(march) is { Length: > 0 } alliance
        ? Text(WithAlliance, alliance, TroopDataHelp.GetPlayerName(march))
        : TroopDataHelp.GetPlayerName(march));

    /// <summary>The armies of an expedition go by their heroes.</summary>
    public static string OfLeader(LandObjDataBase march) =>
        IsExpedition && Data.Find<HeroDefine>(TroopDataHelp.GetMainHeroId(march)) is { } hero ? Text(hero.l_nameID) : OfOwner(march);

    /// <summary>The first five have letters.</summary>
    public static string OfCaravan(int index) => Text(Caravan, RS.TransportNameIndex.ElementAtOrDefault(index - 1) ?? $"{index}");
}
