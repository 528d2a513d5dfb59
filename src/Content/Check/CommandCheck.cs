/*
 * Compares the first word of each scenario line with the first words in the command column of
 * PmCommand, and reports the unknown ones; case matters.
 */
using Tables;

namespace Content;

/// <summary>Lines of scenarios that begin with no command of the server.</summary>
internal sealed class CommandCheck : ICheck
{
    public string Kind => "command";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var known = sources.InCells("PmCommand", nameof(PmCommandDefine.command)).Select(FirstWord).ToHashSet();
        // Blank lines must go before FirstWord, which fails on them; # starts a comment. The index
        // counts from 0, places from 1.
        return
            from file in sources.Workspace.Files("assets/scenarios")
            from line in SourceFile.ReadLines(file).Index()
            where line.Item.Trim() is { Length: > 0 } text && text[0] != '#'
            let mention = new Mention(line.Item, new SourcePlace(file, line.Index + 1))
            where !known.Contains(FirstWord(mention))
            select mention with { Name = FirstWord(mention) };
    }

    private static string FirstWord(Mention mention) => mention.Name.Split(' ', StringSplitOptions.RemoveEmptyEntries)[0];
}
