// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

internal sealed partial class MarchTestKeys
{
    /// <summary>
    /// The greatest distance from the centre of the view, in client units, at which the test march
    /// is put.
    /// </summary>
    private const int Scatter = 10;

    static partial void AddMarch() => Proxy<TroopProxy>().Create(TestMarch());

    /// <summary>
    /// The position is cut to whole units before it is multiplied: an X of 12.7 is sent as 12000.
    /// Soldiers are drawn with repetition, and Distinct drops repeats because ToDictionary throws
    /// on a duplicate key, so the march has one to four kinds.
    /// </summary>
    private static MapObjectInfo TestMarch()
    {
        // The square root spreads the points evenly over the disc: a draw of 0.25 gives a distance
        // of 5, so a quarter of the marches falls within half the radius, which holds a quarter of
        // the area.
        var offset = TroopHelp.Rotated(Vector2.UnitX * Scatter * MathF.Sqrt(Random.Shared.NextSingle()), Random.Shared.Next(360));
        var pos = (WorldMainCamera.Instance?.viewCenter ?? default) + offset;
        // GetItems throws on an empty array, so at least one troop must name a model.
        TroopDefine[] troops = [.. Data.All<TroopDefine>().Where(troop => troop.armsModel != "")];
        return new MapObjectInfo
        {
            objectId = Random.Shared.Next(1111111, 9999999),
            objectType = (long)RssType.Troop,
            objectPos = new PosInfo { x = (long)pos.X * 1000, y = (long)pos.Y * 1000 },
            status = (long)ArmyStatus.STATIONING,
            armyIndex = 111,
            armyName = "test",
            guildAbbName = "testGuild",
            armyRid = Proxy<PlayerProxy>().Rid,
            armyCount = 50000,
            armyCountMax = 50000,
            armyRadius = 300,
            cityLevel = 25,
            maxSp = 1000,
            startTime = 1607693841,
            targetAngle = -14280,
            mainHeroId = Random.Shared.GetItems([.. Data.All<HeroDefine>()], 1)[0].hero_id,
            mainHeroSkills = [new SkillInfo { skillId = 101201, skillLevel = 1 }],
            deputyHeroSkills = [],
            soldiers = Random.Shared.GetItems(troops, 4).Distinct()
                .ToDictionary(troop => (long)troop.id, troop => SoldierInfos.Of(troop, 150500)),
            objectPath = [],
            armyMarchInfos = [],
            battleBuff = [],
            guildFlagSigns = [],
        };
    }
}
