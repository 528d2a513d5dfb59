/*
 * Fills CityModelData for the building types that have no row there, by combining each with the
 * civilisations of ChooseInfluence and the ages of CityAgeSize. The rows go in through
 * TableSource.Make, so they pass the same cell and key checks as written ones.
 */
using Tables;

namespace Content;

/// <summary>Makes the looks of each building that has no written rows in CityModelData: one for each civilisation and age.</summary>
internal static class CityModelRows
{
    public static void AddTo(IReadOnlyDictionary<string, TableSource> tables)
    {
        var models = tables["CityModelData"];
        // One written row keeps its type out altogether. The set is complete before the first row
        // is made.
        var written = Cells("CityModelData", nameof(CityModelDataDefine.type)).ToHashSet();
        foreach (var ((building, type), size) in tables["CityBuilding"].Rows.Zip(Cells("CityBuilding", nameof(CityBuildingDefine.id)))
            .Zip(Cells("CityBuilding", nameof(CityBuildingDefine.size))).Where(row => !written.Contains(row.First.Second)))
        {
            foreach (var civilisation in Cells("ChooseInfluence", nameof(ChooseInfluenceDefine.id)))
            {
                foreach (var age in Cells("CityAgeSize", nameof(CityAgeSizeDefine.age)))
                {
                    var model = $"build_{type}_{civilisation}_{age}";
                    // An error in a made row points to the building's line.
                    models.Make(building.Place, $"{type}{civilisation}{age}", type, civilisation, age, model, "", $"ui_{model}", $"build_scaffold_{size}");
                }
            }
        }

        List<string> Cells(string table, string column) => tables[table].Rows.Select(row => row.Cells[tables[table].IndexOf(column)]).ToList();
    }
}
