using System.Globalization;

namespace Tables;

/// <summary>The rows behind a reward group. A choice from a chest is a position in the list that is shown.</summary>
public static class RewardRules
{
    private const int MostRows = 999;
    private const int ItemReward = 2;

    /// <summary>The rows of a drop group, which are numbered from 1; a gap ends it.</summary>
    public static IEnumerable<RewardDropDefine> Rows(ITables tables, int dropGroup)
    {
        for (var id = 1; id <= MostRows && tables.Find<RewardDropDefine>(dropGroup, id) is { } row; id++)
            yield return row;
    }

    /// <summary>What players are shown of a reward group; null if there is no such group.</summary>
    public static List<RewardDropDefine>? Shown(ITables tables, int group) =>
        tables.Find<RewardGroupDefine>(group) is { } row ? Shown(tables, row.dropGroup) : null;

    /// <param name="entries">Each "group*draws"; others are passed over.</param>
    public static List<RewardDropDefine> Shown(ITables tables, IEnumerable<string>? entries)
    {
        var shown = new List<RewardDropDefine>();
        foreach (var entry in entries ?? [])
        {
            if (entry.Split(Cell.PartSeparator) is [var first, _, ..] && int.TryParse(first, CultureInfo.InvariantCulture, out var group))
                shown.AddRange(Rows(tables, group).Where(row => row.show != 0));
        }

        return shown;
    }

    /// <summary>The first item of a sub-type that a chest offers, and its position; null if it offers none.</summary>
    public static (int Index, ItemDefine Item)? ChoiceOf(ITables tables, ItemDefine chest, int subType)
    {
        foreach (var (index, row) in (Shown(tables, chest.data1.FirstOrDefault()) ?? []).Index())
        {
            if (row.type == ItemReward && tables.Find<ItemDefine>(row.itemid) is { } item && item.subType == subType)
                return (index, item);
        }

        return null;
    }
}
