/*
 * Maps each kind of map object to the configs from which TinyHudProxy builds its element, one view
 * for each config. Build runs once, when the type is first used, and puts the rows together with
 * Label, Icon and the local helpers for kinds that look alike. A config says which template to
 * load, between which levels it holds, whether it stays put and how to create its view. The
 * position in a row matters: IconOf reads the last entry, and TinyHudOrder and TinyHudRoom break
 * ties by it.
 */
using static Client.RssType;
using static Client.TerrainUIItem;

namespace Client;

/// <summary>The labels and icons of each kind of map object; the labels first.</summary>
internal static class TinyHudTable
{
    /// <summary>
    /// Becomes staticPos: TinyHudOrder leaves a Fixed view where it was first put unless CheckView
    /// asks otherwise, while a Moving one follows its object every time.
    /// </summary>
    private const bool Fixed = true, Moving = false;

    /// <summary>
    /// Elements of one kind get the same array, so treat the rows as read-only once built.
    /// </summary>
    private static readonly Dictionary<RssType, LodPopViewConfig[]> s_rows = Build();

    /// <summary>Null for a kind that has none.</summary>
    public static LodPopViewConfig[]? Of(RssType kind) => s_rows.GetValueOrDefault(kind);

    /// <summary>The template of the icon of a kind that has one.</summary>
    public static string IconOf(RssType kind) => s_rows[kind][^1].assetName;

    /// <summary>
    /// Each row must end with its icon. IconOf takes the last entry, and TinyHudRoom settles higher
    /// rows of an object first, so that a faded icon can take its labels with it.
    /// </summary>
    private static Dictionary<RssType, LodPopViewConfig[]> Build()
    {
        // Several views share these templates, and TinyHudProxy keeps spare objects by asset name.
        // An object made for a mine's state sign can therefore come back under an alliance
        // building, which is why SetUp gets or adds its components.
        const string Head = UI_Tip_WorldObjectLodArmyView.VIEW_NAME, Name = UI_Pop_GuildBuildNameView.VIEW_NAME;
        const string State = UI_Tip_ComBuildStateView.VIEW_NAME, Level = UI_Tip_WorldObjectRssLevelView.VIEW_NAME;
        // The configs up to pass are shared between rows. That is harmless to the views, as each
        // config carries a factory and not an instance.
        var name = Label<TinyHudGuildBuildHud_1>(Name, TerrainUIType.CastleTitle, 1, 2, Fixed);
        var state = Label<TinyHudGuildBuildStateHud>(State, TerrainUIType.RssStatus, 3, 7, Fixed);
        var fire = Label<TinyHudGuildBuildFireProHud>(UI_Tip_WorldGuildFireView.VIEW_NAME, TerrainUIType.BuildPro, 2, 2, Fixed);
        var holyLevel = Label<TinyHudHolylandLevelHud>(UI_Pop_GuildBuildLevelView.VIEW_NAME, TerrainUIType.HolylandLevel, 3, 7, Fixed);
        var guardian = Label<TinyHudGuardianHud_1>(UI_Tip_GuardianLevelView.VIEW_NAME, TerrainUIType.NPCTitle, 1, 3, Moving);
        var pass = Icon<TinyHudCheckPointObj>("fortress_lod3", 6, Fixed);
        LodPopViewConfig[] summoned = [guardian, Icon<TinyHudBarbarianObj>("barbarian_narmer_lod3", 6, Moving)];
        // Three kinds use this one array, so a change here reaches the centre and both fortresses.
        // TinyHudRoom treats the second entry as the alliance's flag, which may step aside or
        // stand for all its buildings.
        LodPopViewConfig[] fortress =
        [
            name, Label<TinyHudGuildBuildHud_2>(UI_Pop_GuildFortressTopView.VIEW_NAME, TerrainUIType.RssStatus, 3, 7, Fixed), state, fire,
            Icon<TinyHudGuildBuildObj>("alliance_building_lod3", 6, Moving),
        ];

        // Entries are set through the indexer, so a kind listed twice does not throw: the later
        // row silently replaces the earlier one.
        return new()
        {
            [RssType.Troop] = March<TinyHudArmyHud_2, TinyHudArmyObj>(),
            [Scouts] = March<TinyHudScoutHud_2, TinyHudScoutObj>(),
            [Transport] = March<TinyHudTransportHud_1, TinyHudTransportObj>(),
            [RssType.Monster] =
            [
                Label<TinyHudBarbarianHud_1>(UI_Tip_WorldObjectBarbarianLevelView.VIEW_NAME, TerrainUIType.NPCTitle, 1, 3, Moving)
                    with { popType = PopViewType.WorldBarbarian },
                Icon<TinyHudBarbarianObj>("barbarian_lod3", 4, Moving),
            ],
            [City] =
            [
                Label<TinyHudCityHud_1>(UI_Tip_WorldObjectPlayerLevelView.VIEW_NAME, TerrainUIType.CastleTitle, 1, 3, Moving),
                Label<TinyHudCityHud_2>(UI_Pop_WorldObjectLod3PlayerView.VIEW_NAME, TerrainUIType.Troop, 3, 7, Moving),
                Icon<TinyHudCityObj>("city_lod3", 6, Moving),
            ],
            [Stone] = Mine("stone_lod3"),
            [Farmland] = Mine("food_lod3"),
            [Wood] = Mine("wood_lod3"),
            [Gold] = Mine("coin_lod3"),
            [Gem] = Mine("gem_lod3"),
            [Village] =
            [
                Label<TinyHudVillagePointHud_1>(UI_Tip_WorldVillageBoxView.VIEW_NAME, TerrainUIType.RssStatus, 1, 2, Fixed),
                Icon<TinyHudVillageObj>("village_lod3", 4, Fixed),
            ],
            [Cave] =
            [
                Label<TinyHudCavePointHud_1>(UI_Tip_WorldCaveMarkView.VIEW_NAME, TerrainUIType.RssStatus, 1, 2, Fixed),
                Icon<TinyHudCaveObj>("cave_lod3", 4, Fixed),
            ],
            [GuildCenter] = fortress,
            [GuildFortress1] = fortress,
            [GuildFortress2] = fortress,
            [GuildFlag] = [state, fire, Icon<TinyHudGuildFlagObj>("alliance_flag_lod3", 4, Fixed)],
            [GuildFood] = [Icon<TinyHudGuildRssObj>("alliance_food_lod3", 4, Fixed)],
            [GuildWood] = [Icon<TinyHudGuildRssObj>("alliance_wood_lod3", 4, Fixed)],
            [GuildStone] = [Icon<TinyHudGuildRssObj>("alliance_stone_lod3", 4, Fixed)],
            [GuildGold] = [Icon<TinyHudGuildRssObj>("alliance_coin_lod3", 4, Fixed)],
            [GuildFoodResCenter] = Centre("alliance_super_mine_food_lod3"),
            [GuildWoodResCenter] = Centre("alliance_super_mine_wood_lod3"),
            [GuildGoldResCenter] = Centre("alliance_super_mine_stone_lod3"),
            [GuildGemResCenter] = Centre("alliance_super_mine_coin_lod3"),
            [CheckPoint] = [Label<TinyHudStrongHoldHud>(Name, TerrainUIType.CastleTitle4, 1, 2, Fixed), holyLevel, pass],
            [HolyLand] =
            [
                Label<TinyHudStrongHoldHud>(Name, TerrainUIType.CastleTitle2, 1, 2, Fixed), holyLevel,
                Icon<TinyHudHolyLandObj>("holy_land_lod3", 6, Fixed),
            ],
            [BarbarianCitadel] =
            [
                Label<TinyHudBarbarCityHud_1>(Level, TerrainUIType.NpcCastle, 1, 3, Fixed),
                Icon<TinyHudBarbarianObj>("barbarian_fort_lod3", 6, Fixed),
            ],
            [RssType.Guardian] = [guardian, Icon<TinyHudBarbarianObj>("barbarian_guardian_lod3", 6, Moving)],
            [Checkpoint_1] = [pass],
            [Checkpoint_2] = [pass],
            [Checkpoint_3] = [pass],
            [SummonAttackMonster] = summoned,
            [SummonConcentrateMonster] = summoned,
        };

        // Not static like its neighbours, because it captures the shared name and state configs.
        LodPopViewConfig[] Centre(string icon) => [name, state, Icon<TinyHudGuildSuperRssObj>(icon, 4, Fixed)];

        // Mine("stone_lod3") gives level label, state sign and icon as rows 0, 1 and 2. The sign's
        // RssStatus type is what TinyHudProxy.FindBySign looks for under a finger.
        static LodPopViewConfig[] Mine(string icon) =>
        [
            Label<TinyHudRssHud_1>(Level, TerrainUIType.RssTitle, 1, 3, Fixed),
            Label<TinyHudRssHud_2>(State, TerrainUIType.RssStatus, 1, 3, Fixed), Icon<TinyHudNormalRssObj>(icon, 6, Fixed),
        ];

        // Marches share the head template and the icon's asset, and differ only in the view
        // classes that fill them.
        static LodPopViewConfig[] March<TLabel, TIcon>() where TLabel : LodPopViewContent, new() where TIcon : LodPopViewContent, new() =>
            [Label<TLabel>(Head, TerrainUIType.Troop, 3, 7, Moving), Icon<TIcon>("troops_lod3", 6, Moving)];
    }

    /// <summary>
    /// The levels are plain numbers cast to MapViewLevel, and the cast does not check them, so
    /// renumbering that enum shifts every label without an error. Labels begin on the HUD layer,
    /// which SetUp hangs under the common root; the Monster row changes the layer afterwards to get
    /// a root of its own. The factory makes a new view on each call, so what a label remembers
    /// belongs to one object.
    /// </summary>
    private static LodPopViewConfig Label<T>(string asset, TerrainUIType kind, int from, int to, bool isFixed)
        where T : LodPopViewContent, new() =>
        new(PopViewType.HUD, asset, (MapViewLevel)from, (MapViewLevel)to, isFixed, kind, () => new T());

    /// <summary>Every icon begins where the models end.</summary>
    private static LodPopViewConfig Icon<T>(string asset, int to, bool isFixed) where T : LodPopViewContent, new() =>
        new(PopViewType.Obj, asset, MapViewLevel.TacticsToStrategy_1, (MapViewLevel)to, isFixed, TerrainUIType.Null, () => new T());
}
