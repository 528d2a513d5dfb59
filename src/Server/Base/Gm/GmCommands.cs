namespace Server;

/// <summary>
/// <c>void Name(Turn, Player, GmWords)</c>: a command of developer mode, which prepares a state for a person or a script.
/// </summary>
internal sealed class GmAttribute(string usage, string purpose) : HookAttribute
{
    /// <summary>The command's word, followed by what it takes.</summary>
    public string Usage => usage;

    public string Purpose => purpose;

    public string Word => usage.Split(' ')[0];
}

/// <summary>Runs the commands of developer mode: one that a client sends, or the lines of a scenario.</summary>
internal static class GmCommands
{
    private static (GmAttribute Mark, Action<Turn, Player, GmWords> Run)[] All => Hook<GmAttribute, Action<Turn, Player, GmWords>>.All;

    public static IEnumerable<string> Help => All.Select(hook => $"{hook.Mark.Usage,-32}{hook.Mark.Purpose}").Order(StringComparer.Ordinal);

    /// <summary>What a command takes; for a word that is none, all that there are.</summary>
    public static string UsageOf(string word) => Find(word).Mark?.Usage ?? string.Join('\n', Help.Prepend(""));

    [Handler]
    public static void Serve(Turn turn, MsgCL2GSPMCommandRequest request, MsgGS2CLPMCommandReply reply)
    {
        Refusal.Unless(turn.World.Options.DeveloperMode, ErrorCode.KEcpmForbidden);
        Run(turn, turn.Player, request.Command);
    }

    /// <summary>Empty lines and those that begin with # do nothing. The reply has only a code, so a refused line is logged.</summary>
    public static void Run(Turn turn, Player player, string line)
    {
        if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [[not '#', ..] word, .. var rest])
            return;

        try
        {
            (Find(word).Run ?? throw new Refusal(ErrorCode.KEcpmInvalidCommand))(turn, player, new GmWords(rest));
        }
        catch (Refusal refusal)
        {
            turn.World.Log($"\"{line}\" is refused ({refusal.Code}). Usage: {UsageOf(word)}");
            throw;
        }
    }

    [Gm("give WHAT COUNT", "an item by its id, or food, wood, stone, gold, gems, vip, merit, ap; below 0 takes")]
    public static void Give(Turn turn, Player player, GmWords words)
    {
        var count = words.Number(1, -long.MaxValue, long.MaxValue);
        var one = words.Text(0) switch
        {
            "gems" => Goods.Gems(1),
            "merit" => Goods.Of(CurrencyType.KCurrencyTypePersonalPoint, 1),
            [>= 'a' and <= 'z', ..] name when Enum.TryParse($"KCurrencyType{name}", true, out CurrencyType currency) =>
                Goods.Of(currency, 1),
            _ => Goods.Item(words.Row<ItemDefine>(turn, 0).item_id),
        };
        if (count < 0)
            turn.Pay(player, one * -count);
        else
            turn.Grant(player, one * count);
    }

    [Gm("reward GROUP", "draws a reward group")]
    public static void Reward(Turn turn, Player player, GmWords words) =>
        turn.Grant(player, turn.Draw(words.Row<RewardGroupDefine>(turn, 0).id));

    [Gm("time +SECONDS", "moves the world's time on; what falls due runs")]
    public static void SkipTime(Turn turn, Player player, GmWords words)
    {
        var seconds = words.Number(0, 0, 3650 * TimeSpan.SecondsPerDay);
        turn.OnCommitted(() => turn.World.SkipTime(seconds));
    }

    private static (GmAttribute? Mark, Action<Turn, Player, GmWords>? Run) Find(string word) =>
        All.FirstOrDefault(hook => hook.Mark.Word == word);
}
