using System.Globalization;
using System.Text;
using SQLite;

namespace Server;

/// <summary>Which names a player may bear.</summary>
internal sealed class PlayerNames(ServerOptions options)
{
    // No brackets, bars or commas: names travel inside markup and inside lists of text.
    private const string Punctuation = " _-.'";

    private readonly string[] _bannedWords = ReadBannedWords(options);

    public static string KeyOf(string name) => name.ToUpperInvariant();

    /// <summary>Whoever looks for a name need not know which language's capitals it has: I, İ, i and ı are one letter.</summary>
    public static string SearchKeyOf(string name) => KeyOf(name).Replace('İ', 'I').Replace('ı', 'I');

    /// <summary>The players whose names hold the text, the shortest names first.</summary>
    public static List<Player> Search(SQLiteConnection db, string text, int most) => db.Query<Player>(
        "select * from players where instr(replace(replace(NameKey, 'İ', 'I'), 'ı', 'I'), ?) > 0 order by length(NameKey), Id limit ?",
        SearchKeyOf(text),
        most);

    public static string ForNewPlayer(SQLiteConnection db, long playerId)
    {
        var name = $"Lord{playerId}";
        for (var attempt = 2; BearerOf(db, name) != null; attempt++)
            name = $"Lord{playerId}-{attempt}";
        return name;
    }

    /// <summary>Refuses a name that the turn's player cannot take, the present one too.</summary>
    public void Check(Turn turn, string name)
    {
        var limits = turn.Tables.Config.playerNameLimit;
        var length = Encoding.UTF8.GetByteCount(name);
        Refusal.Unless(length >= limits[0] && length <= limits[1], ErrorCode.KEcnameLengthError);
        Refusal.Unless(IsFit(name), ErrorCode.KEcnameError);

        var bearer = BearerOf(turn.Db, name);
        Refusal.Unless(bearer == null || (bearer.Id == turn.Player.Id && bearer.Name != name), ErrorCode.KEcnameExisted);
        Refusal.Unless(turn.Db.QueryScalars<string>("select Name from players where Id != ?", turn.Player.Id)
            .TrueForAll(other => !NameLook.AreAlike(other, name)), ErrorCode.KEcnameExisted);
    }

    /// <summary>Whether it has only allowed characters, and no banned word. This holds for the names of alliances too.</summary>
    public bool IsFit(string name) => name == name.Trim() && name.EnumerateRunes().All(IsAllowed) && NameLook.IsPlain(name)
        && !_bannedWords.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));

    public static Player? BearerOf(SQLiteConnection db, string name)
    {
        var key = KeyOf(name);
        return db.Find<Player>(player => player.NameKey == key);
    }

    /// <summary>Whom a typed name means: its bearer, or the only one who has the same name in Turkish capitals. "Ali" is not "Alı".</summary>
    public static Player? Addressee(SQLiteConnection db, string name) => BearerOf(db, name)
        ?? (Search(db, name, int.MaxValue).FindAll(player => TurkishKeyOf(player.Name) == TurkishKeyOf(name)) is [var only] ? only : null);

    private static string TurkishKeyOf(string name) => KeyOf(name.Replace('i', 'İ').Replace('ı', 'I'));

    private static bool IsAllowed(Rune rune) =>
        Rune.IsLetterOrDigit(rune)
        || Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark
        || (rune.IsAscii && Punctuation.Contains((char)rune.Value));

    private static string[] ReadBannedWords(ServerOptions options)
    {
        var bytes = File.ReadAllBytes(ContentFolder.FileOf(options.Content, options.Hotfix, "BadWordConfig"));
        Scramble.Apply(bytes);
        return Encoding.UTF8.GetString(bytes).Split('\r', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    }
}
