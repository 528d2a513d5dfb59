/*
 * Refills the shared TroopData from the config tables in one pass. InitCfgData clears it first, so
 * anything added earlier must be added again, then passes on the layout rows by group and type. It
 * ends with InitPrefabs, which pairs ids with the names of figure templates.
 */
namespace Client;

/// <summary>Reads the tables of formations and the templates of their figures into <see cref="TroopData"/>.</summary>
internal static class FormationTables
{
    private const int Forward = 1, Backward = 2;
    private const int TransportModel = 10;
    /// <summary>
    /// The tables give lengths in thousandths: a RowWidth of 2500 is passed on as 2.5, the float
    /// divisor keeping the fraction.
    /// </summary>
    private const float Thousand = 1000;

    public static void InitCfgData()
    {
        var layout = TroopData.Instance;
        layout.Clear();
        foreach (var row in Data.All<SquareMaxNumberDefine>())
            layout.InitCfgRowData(row.group, row.type, row.num);
        foreach (var row in Data.All<SquareRowWidthDefine>())
            layout.InitCfgRowWidthData(row.group, row.type, row.RowWidth / Thousand);
        foreach (var row in Data.All<SquareSpacingDefine>())
        {
            // A row whose direction is neither 1 nor 2 is skipped silently.
            if (row.towards == Forward)
                layout.InitCfgForwardSpacingData(row.group, row.type, row.spacing / Thousand);
            else if (row.towards == Backward)
                layout.InitCfgBackwardSpacingData(row.group, row.type, row.spacing / Thousand);
        }

        foreach (var row in Data.All<SquareOffsetDefine>())
            layout.InitSquareOffset(row.group, row.type, row.offsetX / Thousand, row.offsetZ / Thousand);
        foreach (var row in Data.All<SquareNumberBySumDefine>())
            layout.InitNumberBySumData(row.group, row.type, row.rangeMin, row.rangeMax, row.num);
        layout.InitCfgRowData(Data.Config.rallySquareMaxRow, Data.Config.squareMaxRow);
        InitPrefabs(layout, Data.Config);
    }

    private static void InitPrefabs(TroopData layout, ConfigDefine config)
    {
        // Troops with an empty model are left out; heroes are not filtered. The id alone tells
        // troops, heroes, scouts and the transport apart in these calls.
        foreach (var troop in Data.All<TroopDefine>().Where(troop => troop.armsModel != ""))
            layout.InitPrefabs(new(troop.id, troop.armsModel));
        foreach (var hero in Data.All<HeroDefine>())
            layout.InitPrefabs(new(hero.hero_id, hero.heroAction));

        // A scout is drawn as the hero of its own index.
        layout.InitPrefabs(new(1, config.toScoutsModel1));
        layout.InitPrefabs(new(2, config.toScoutsModel2));
        layout.InitPrefabs(new(3, config.toScoutsModel3));
        layout.InitPrefabs(new(TransportModel, config.transportModel));
    }
}
