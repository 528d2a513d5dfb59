using SQLite;

namespace Server;

/// <summary>How far a player has come in the guide for newcomers, and which features have been introduced to him.</summary>
[Table("guides")]
internal sealed class GuideProgress : PlayerRow
{
    /// <summary>Bit n − 1 is stage n of the guide.</summary>
    public long Stages { get; set; }

    /// <summary>The same for the introductions of single features.</summary>
    public long Hints { get; set; }

    /// <summary>The guide shortens one training and one trip. These are over, whatever the client records.</summary>
    public bool HasTrained { get; set; }

    public bool HasClearedFog { get; set; }
}

/// <summary>Keeps the guides' masks as the client records them, and gives what the stages promise.</summary>
internal static class Guide
{
    private const long AllStages = 4095, AllHints = long.MaxValue;
    private const uint StagesType = 1, HintsType = 2;
    private const int FirstFarm = 1, FirstTraining = 2, TavernBox = 5, SecondHero = 7, FirstFights = 7, FirstFog = 11, FilmedBands = 2;

    /// <summary>A mask only grows: what a player has seen stays seen.</summary>
    [Handler]
    public static void Record(Turn turn, MsgCL2GSGuideRecordRequest request, MsgCL2GSGuideRecordReply reply)
    {
        (reply.Type, reply.NoviceGuideStep) = (request.Type, request.NoviceGuideStep);
        Refusal.Unless(request.Type is StagesType or HintsType, ErrorCode.KEcgeneralInvalidParameter);
        var progress = Of(turn, turn.Player);
        var hadFought = Has(progress, FirstFights);
        if (request.Type == HintsType)
            progress.Hints |= (long)request.NoviceGuideStep & AllHints;
        else
            progress.Stages |= (long)request.NoviceGuideStep & AllStages;
        turn.Save(progress);
        reply.NoviceGuideStep = (ulong)(request.Type == HintsType ? progress.Hints : progress.Stages);
        GiveHeroes(turn, turn.Player, progress);

        // They are a film, of which no battle knows.
        for (var band = 0; band < FilmedBands && !hadFought && Has(progress, FirstFights); band++)
            turn.Raise(turn.Player, new Deed(DeedKind.BeatMonster, Subject: (long)EntityType.KEntityTypeBarbarians, Detail: 1));
    }

    [NewPlayer]
    public static void Begin(Turn turn, Player player)
    {
        if (turn.World.Options.HasGuide)
            turn.Save(new GuideProgress { PlayerId = player.Id });
    }

    /// <summary>Players from before there was a guide are past it.</summary>
    public static GuideProgress Of(Turn turn, Player player) => turn.RowsOf<GuideProgress>(player).FirstOrDefault()
        ?? new GuideProgress { PlayerId = player.Id, Stages = AllStages, Hints = AllHints };

    /// <summary>Whether the guide is still about the farm, which then holds the yield of an hour.</summary>
    public static bool IsFirstFarm(Turn turn, Player player) => IsBefore(turn, player, FirstFarm);

    /// <summary>Whether this is the training that the guide waits for. The next one is not.</summary>
    public static bool TakeFirstTraining(Turn turn, Player player)
    {
        var progress = Of(turn, player);
        if (progress.HasTrained || Has(progress, FirstTraining))
            return false;

        progress.HasTrained = true;
        turn.Save(progress);
        return true;
    }

    /// <summary>The client waits for the first fog that is lifted in the guide.</summary>
    public static bool IsFirstFog(Turn turn, Player player) => Of(turn, player) is var progress && !progress.HasClearedFog && !Has(progress, FirstFog);

    public static void EndFirstFog(Turn turn, Player player)
    {
        if (!IsFirstFog(turn, player))
            return;

        var progress = Of(turn, player);
        progress.HasClearedFog = true;
        turn.Save(progress);
    }

    /// <summary>While the guide runs, its two heroes join only where it tells of them.</summary>
    public static bool IsPromised(Turn turn, Player player, Good good) => good.Kind == GoodKind.Hero
        && ((good.Id == turn.Tables.Config.guideHero && IsBefore(turn, player, SecondHero))
            || (good.Id == OwnHero(turn, player) && IsBefore(turn, player, TavernBox)));

    [Gm("guide", "ends the guide and all introductions, from the next entry on")]
    public static void EndByCommand(Turn turn, Player player, GmWords words) => End(turn, player);

    [Gm("hints", "forgets which features have been introduced, from the next entry on")]
    public static void ForgetHints(Turn turn, Player player, GmWords words)
    {
        var progress = Of(turn, player);
        progress.Hints = 0;
        turn.Save(progress);
    }

    public static void End(Turn turn, Player player)
    {
        var progress = Of(turn, player);
        (progress.Stages, progress.Hints) = (AllStages, AllHints);
        turn.Save(progress);
    }

    private static int OwnHero(Turn turn, Player player) => turn.Tables.Get<ChooseInfluenceDefine>(player.CampId).hero;

    private static bool IsBefore(Turn turn, Player player, int stage) => !Has(Of(turn, player), stage);

    private static bool Has(GuideProgress progress, int stage) => (progress.Stages & (1L << (stage - 1))) != 0;

    /// <summary>Also to those who skip the guide, or whom it had to lead past a stage.</summary>
    private static void GiveHeroes(Turn turn, Player player, GuideProgress progress)
    {
        if (Has(progress, TavernBox))
            Give(OwnHero(turn, player));
        if (Has(progress, SecondHero))
            Give(turn.Tables.Config.guideHero);

        void Give(int hero)
        {
            if (Heroes.Find(turn, player, hero) == null)
                turn.Grant(player, new Goods([new Good(GoodKind.Hero, hero, 1)]));
        }
    }
}
