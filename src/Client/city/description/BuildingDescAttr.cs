/*
 * Turns a type and level into the lines of a description by one of three ways: the builder hut has
 * its own fixed lines, a building that trains soldiers shows capacity and training speed, and the
 * others show those of their figures that are described. Power is added to whatever was found. An
 * empty list tells the window to hide the whole block.
 */
using static Client.ClientUtils;
using static Protomsg.PlayerExtendAttribute;
using static Tables.EnumCityBuildingType;
using Attribute = Protomsg.PlayerExtendAttribute;

namespace Client;

/// <summary>A line of a building's description: something that it gives at its level, with the player's bonus beside it.</summary>
public sealed record BuildingDescAttr(string Name, string Content)
{
    private const int PowerText = 180314, GainText = 180358;

    /// <summary>None for what is only there to be looked at or entered.</summary>
    public static List<BuildingDescAttr> Of(EnumCityBuildingType type, int level)
    {
        var power = Line(PowerText, FormatComma(BuildingRules.Power(Data, type, level)));
        if (type == BuilderHut)
        {
            // Whole division drops the last digit: 155 gives 15.
            var speed = Text(GainText, OfPlayer(KExtendAttrTimeIncRateBuilding) / 10);
            return [Line(180325, FormatComma(Proxy<WorkerProxy>().GetBuildQueueCount())), power, Line(180326, speed)];
        }

        // A trained type of 0 means that the building trains nobody, so its figures are used.
        List<BuildingDescAttr> lines = SoldierRules.TypeTrainedIn((int)type) is > 0 and var soldiers
            ? ArmyBuildingDataProcess(soldiers)
            : [.. BuildingFigures.Of(type).Where(figure => figure.IsDescribed)
                .Select(figure => Line(figure.TitleId, figure.DescriptionAt(level))).Where(line => line.Content.Length > 0)];
        // Power alone makes no list: without another line it is dropped too.
        return lines.Count > 0 ? [.. lines, power] : [];
    }

    /// <summary>
    /// The speed is rounded up here, unlike the builders': 151 gives (151 + 9) / 10 = 16, and 150
    /// gives 15.
    /// </summary>
    private static List<BuildingDescAttr> ArmyBuildingDataProcess(int soldierType) =>
    [
        Line(180350, FormatComma(OfPlayer((Attribute)TrainingRules.CapacityOf(soldierType)))),
        Line(180351, Text(GainText, (OfPlayer(KExtendAttrTimeIncRateTrainingArmy) + 9) / 10)),
    ];

    private static long OfPlayer(Attribute attribute) => Proxy<PlayerAttributeProxy>().GetCityAttribute(attribute).origvalue;

    private static BuildingDescAttr Line(int nameId, string content) => new(Text(nameId), content);
}
