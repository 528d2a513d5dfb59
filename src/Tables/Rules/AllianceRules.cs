namespace Tables;

/// <summary>What an alliance's members may do, what its research gives and costs, and where its passes lead.</summary>
public static class AllianceRules
{
    /// <summary>The <c>attrType</c> of a technology whose bonuses belong to the alliance itself.</summary>
    public const int AllianceBonus = 2;

    /// <summary>How many characters the mail that greets new members can have.</summary>
    public const int LongestWelcome = 2000;

    /// <summary>Whether a rank, 1 to 5, holds a right of <see cref="AllianceMemberJurisdictionDefine"/>.</summary>
    public static bool HasRight(ITables tables, int rank, int right) =>
        tables.Find<AllianceMemberJurisdictionDefine>(right)?.rank.ElementAtOrDefault(rank - 1) > 0;

    /// <summary>Null for level 0, and for a technology or a level that does not exist.</summary>
    public static AllianceStudyDefine? Study(ITables tables, int studyType, int level) =>
        level is > 0 and < 100 ? tables.Find<AllianceStudyDefine>(AttributeRules.ResearchKey(studyType, level)) : null;

    /// <summary>Thousandths, or a plain number for the attributes that count things.</summary>
    public static long BonusSum(ITables tables, IEnumerable<(int StudyType, int Level)> researched, int attribute) => researched
        .Select(tech => Study(tables, tech.StudyType, tech.Level))
        .Where(row => row?.attrType == AllianceBonus)
        .SelectMany(row => Amount.ParseAll(row!.buffData))
        .Where(bonus => bonus.Id == attribute)
        .Sum(bonus => bonus.Count);

    /// <summary>In single precision, which both sides must share to agree on large amounts.</summary>
    public static long Raise(long amount, long thousandths) => thousandths == 0 ? amount : (long)((thousandths + 1000f) * amount / 1000f);

    /// <summary>What the depot holds of one of its currencies before research; 0 for those without a limit.</summary>
    public static long DepotLimit(ConfigDefine config, int currency) => currency switch
    {
        11 => config.allianceStoneLimit,
        12 => config.allianceFoodLimit,
        13 => config.allianceWoodLimit,
        14 => config.allianceGoldLimit,
        _ => 0,
    };

    /// <summary>In the depot's currencies. The research that makes building cheaper has a value below 0.</summary>
    public static List<Amount> BuildingPrice(AllianceBuildingDataDefine row, long bonus) =>
    [
        .. new Amount[] { new(8, row.fund), new(12, row.food), new(13, row.wood), new(11, row.stone), new(14, row.coin) }
            .Where(part => part.Count > 0).Select(part => part with { Count = Raise(part.Count, bonus) }),
    ];

    /// <summary>The points that an army of so many soldiers adds to a building in a second.</summary>
    public static double BuildingPace(long soldiers) => 1 + (Math.Sqrt(soldiers) / 30);

    /// <summary>What its lord has earned after so many seconds.</summary>
    public static long BuildersMerit(long soldiers, long seconds) => (long)(BuildingPace(soldiers) * Math.Max(0, seconds)) / 10;

    public static long GemDonationPrice(ConfigDefine config, int donationsToday) =>
        Math.Min(config.AllianceGemGiftNum + (long)config.AllianceGemGiftIncrease * donationsToday, config.AllianceCostGemUpperLimit);

    /// <summary>A currency and its amount; both 0 for a technology without a price.</summary>
    public static Amount DonationPrice(ITables tables, int studyType) =>
        tables.Find<AllianceStudyDonateDefine>(studyType)?.currencyNum is [var first, ..] && Amount.TryParse(first, out var price)
            ? price
            : default;

    /// <summary>The seconds until a chance to donate comes back; 0 if none ever does.</summary>
    public static long SecondsToNextDonation(ConfigDefine config, long secondsSinceRefill) =>
        config.AllianceStudyGiftCD > 0 ? config.AllianceStudyGiftCD - secondsSinceRefill % config.AllianceStudyGiftCD : 0;

    /// <summary>The other provinces that the held passes lead to, in the order of a depth-first search.</summary>
    public static List<int> ProvincesReached(IReadOnlyList<PassDefine> heldPasses, int start)
    {
        var reached = new List<int>();
        Visit(start);
        return reached;

        void Visit(int from)
        {
            foreach (var pass in heldPasses.Where(pass => pass.province1 == from || pass.province2 == from))
            {
                var other = pass.province1 == from ? pass.province2 : pass.province1;
                if (other == start || reached.Contains(other))
                    continue;

                reached.Add(other);
                Visit(other);
            }
        }
    }
}
