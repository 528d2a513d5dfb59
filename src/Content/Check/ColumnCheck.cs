using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>
/// Columns that are filled and that no code reads: whoever changes a cell would wonder why nothing happens. A column counts as read if
/// any code reads a member of its name.
/// </summary>
internal sealed partial class ColumnCheck : ICheck
{
    /// <summary>They say what a row is, to whoever reads the table, or tell something to the content's makers alone.</summary>
    private static readonly HashSet<string> s_labels =
    [
        "BattleLoss.entity_type", "CityBarracksLv.army_type", "CityBarracksLv.city_barracks_lv", "CityPoliceofficeLv.city_policeoffice_lv",
        "CityAgeSize.wallSize", "CityResourcesLv.resources_lv", "EquipAtt.attNew", "LanguageSet.language", "OpenLodUi.uiName", "Pass.posX1", "Pass.posY1", "Pass.posX2",
        "Pass.posY2", "RechargeFirst.front_id",
    ];

    public string Kind => "reader of the column";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var read = sources.InCode(Member()).Select(mention => mention.Name).ToHashSet();
        return
            from table in sources.Tables
            from column in table.Value.Columns.Skip(RecordSchema.KeysOf(table.Value.Record) == KeyKind.TwoColumns ? 2 : 1)
            where !read.Contains(column.Name) && !s_labels.Contains($"{table.Key}.{column.Name}")
            from cell in sources.InCells(table.Key, column.Name).Take(1)
            select cell with { Name = $"{table.Key}.{column.Name}" };
    }

    [GeneratedRegex(@"\.(?<name>\w+)\b|[{,(] ?(?<name>\w+): ")]
    private static partial Regex Member();
}
