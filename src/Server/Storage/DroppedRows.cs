/*
 * Reconciles a stored world with the tables now loaded. The first Replace drives it all: it hides
 * or brings back owned rows by turning the sign of a number column, then goes through marches and
 * battles, players' civilisations, and last the entities on the map, with an overload of Replace
 * for each of marches, battles and entities. The order counts where a later step reads what an
 * earlier one wrote, as strongholds do with entities.
 */
using static Protomsg.EntityType;

namespace Server;

/// <summary>
/// A world can name rows that its tables lack: a later version has dropped them, or a hot fix. As it opens, what stands on the map becomes
/// what is most like it. What its owner would miss waits under a number below 0, where no rule finds it, until its row is back.
/// </summary>
internal static class DroppedRows
{
    public static void Replace(Turn turn)
    {
        var tables = turn.Tables;
        var soldiers = Ids(tables.All<TroopDefine>().Select(row => row.id));
        SetAside("troops", "PlayerId", "TroopId", soldiers);
        SetAside("wounded", "PlayerId", "TroopId", soldiers);
        SetAside("heroes", "PlayerId", "HeroId", Ids(tables.All<HeroDefine>().Select(row => row.hero_id)));
        // Here the hidden number is the id itself, so abs(Id) still finds the row while it is
        // negative.
        SetAside("milestones", "Id", "abs(Id)", Ids(tables.All<EvolutionMilestoneDefine>().Select(row => row.order)));
        Milestones.Resume(turn);
        SetAside("holy_places", "AllianceId", "Id",
            Ids(tables.All<TempleDefine>().Select(row => row.id).Concat(tables.All<PassDefine>().Select(row => row.id))));
        Alliances.All(turn).ForEach(alliance => Territory.Connect(turn, alliance.Id));
        turn.Query<March>("select * from marches").ForEach(march => Replace(turn, march));
        turn.Query<StoredBattle>("select * from battles").ForEach(stored => Replace(turn, stored));

        var civilisations = tables.All<ChooseInfluenceDefine>().Select(row => row.id).ToList();
        // Players whose former civilisation is back return first; then those whose present one is
        // gone move to the first known. If 4 is dropped and 1 comes first, CampId 4 becomes 1 with
        // FormerCampId 4, and once 4 is back the player returns to it. SQL reads the old values on
        // the right, so one statement can move both.
        turn.Db.Execute($"update players set CampId = FormerCampId, FormerCampId = 0 where FormerCampId in {Ids(civilisations)}");
        turn.Db.Execute($"update players set FormerCampId = CampId, CampId = ? where CampId not in {Ids(civilisations)}", civilisations[0]);

        var (bands, buildings) = (tables.All<WorldBarbarianDefine>(), tables.All<AllianceBuildingTypeDefine>());
        foreach (var (kind, type) in new[] { (KEntityTypeBarbarians, 1), (KEntityTypeBarbarianFort, 2), (KEntityTypeSummon, 3) })
            Replace(turn, kind, bands.Where(row => row.type == type).Select(row => (row.id, row.level)));
        Replace(turn, KEntityTypeCollect, tables.All<ResourceGatherTypeDefine>().Select(row => (row.id, row.level)));
        foreach (var kind in new[] { KEntityTypeGuildFort, KEntityTypeGuildFlag, KEntityTypeGuildCollect })
            Replace(turn, kind, buildings.Where(row => row.kentity_type == (int)kind).Select(row => (row.id, 1)));
        // Copies what the loops above may have changed, so it must follow them.
        turn.Db.Execute("update strongholds set Type = (select ConfigId from entities where entities.Id = strongholds.Id)");

        // Turns the sign only where it disagrees with the tables: PlayerId 12 becomes -12 when the
        // row is gone, and 12 again when it is back.
        void SetAside(string table, string number, string named, string known) =>
            turn.Db.Execute($"update {table} set {number} = -{number} where ({number} > 0) <> ({named} in {known})");
    }

    /// <summary>
    /// An empty table gives "()", which SQLite takes as a list that holds nothing.
    /// </summary>
    private static string Ids(IEnumerable<int> ids) => $"({string.Join(',', ids)})";

    /// <summary>Whoever is out goes on with recruits, and the soldiers themselves wait.</summary>
    private static void Replace(Turn turn, March march)
    {
        var gone = march.Army.CurrentTroops.Concat(march.Army.SlightWoundTroops).Concat(march.Army.InitTroops)
            .Where(kind => turn.Tables.Find<TroopDefine>((int)kind.TroopId) == null).ToList();
        if (gone.Count == 0)
            return;

        // Set aside under the old ids, before they are overwritten below.
        foreach (var (id, count) in march.Everybody.Where(kind => turn.Tables.Find<TroopDefine>(kind.Id) == null))
            Troops.SetAside(turn, march.PlayerId, id, count);

        gone.ForEach(kind => kind.TroopId = (uint)SoldierRules.StandardId(type: 1, rank: 1));
        turn.Save(march);
    }

    /// <summary>Each gets a kind that its fighter lacks, or a besieged city would count those at home twice.</summary>
    private static void Replace(Turn turn, StoredBattle stored)
    {
        foreach (var fighter in stored.Battle.Fighters)
        {
            foreach (var stack in fighter.Stacks.Where(stack => turn.Tables.Find<TroopDefine>(stack.TroopId) == null))
            {
                // The query is lazy, so each stack sees the replacements made before it: two
                // dropped stacks get the two weakest kinds that are free. First throws if none is
                // left.
                stack.TroopId = turn.Tables.All<TroopDefine>().Where(row => row.type <= SoldierRules.Types)
                    .OrderBy(row => row.power).First(row => !fighter.Stacks.Exists(other => other.TroopId == row.id)).id;
            }

            fighter.Statuses.RemoveAll(status => turn.Tables.Find<SkillStatusDefine>(status.StatusId) == null);
            if (fighter.Skills.RemoveAll(skill => turn.Tables.Find<SkillsDefine>(skill) == null) > 0)
                fighter.FollowingSkill = 0;
        }

        turn.Save(stored);
    }

    private static void Replace(Turn turn, EntityType kind, IEnumerable<(int Id, int Level)> rows)
    {
        var known = rows.ToDictionary();
        // Without rows there is nothing to choose from, so the entities keep what they have.
        if (known.Count == 0)
            return;

        foreach (var gone in turn.Db.QueryScalars<int>("select distinct ConfigId from entities where Type = ?", kind).Except(known.Keys))
        {
            // With 201 and 204 known, a dropped 203 becomes 204; at equal distance the one met
            // first wins.
            var (id, level) = known.MinBy(row => Math.Abs(row.Key - gone));
            turn.Db.Execute("update entities set ConfigId = ?, Level = ? where Type = ? and ConfigId = ?", id, level, kind, gone);
        }
    }
}
