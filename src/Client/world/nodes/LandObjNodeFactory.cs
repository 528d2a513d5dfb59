using static Client.ELandObjNodeType;

namespace Client;

/// <summary>Makes the node that fits a type.</summary>
public static class LandObjNodeFactory
{
    public static LandObjNodeBase? GetNodeByType(ELandObjNodeType type)
    {
        LandObjNodeBase? node = type switch
        {
            ELandObjNodeType.Troop => new ArmyLandObjNode(),
            ELandObjNodeType.Monster or SummonAttackMonster => new BarbarianLandObjNode(),
            City => new CastleLandObjNode(),
            Scouts => new ScoutLandObjNode(),
            Village => new VillageLandObjNode(),
            Cave => new CaveLandObjNode(),
            (>= GuildCenter and <= GuildFortress2) or (>= GuildFoodResCenter and <= GuildGemResCenter) => new GuildFortressLandObjNode(),
            GuildFlag => new GuildFlagLandObjNode(),
            CheckPoint => new PassLandObjNode(),
            HolyLand => new TempleLandObjNode(),
            Transport => new TransportLandObjNode(),
            BarbarianFort => new BarbarianFortLandObjNode(),
            RssCollect => new RssCollectLandObjNode(),
            GuildResPoint => new GuildResPointLandObjNode(),
            _ => null,
        };
        if (node == null)
            Log.Error($"Type No Found{type}");
        return node;
    }
}
