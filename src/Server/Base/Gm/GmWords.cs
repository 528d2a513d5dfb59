using System.Globalization;

namespace Server;

/// <summary>What follows a command's word. Anything missing or out of range refuses the command.</summary>
internal sealed class GmWords(string[] words)
{
    private const int WorldSide = MapTiles.WorldWidth * MapTiles.TileWidth;

    public int Count => words.Length;

    public string Text(int index) => index < words.Length ? words[index] : throw new Refusal(ErrorCode.KEcpmInvalidCommand);

    public long Number(int index, long least, long most) =>
        long.TryParse(Text(index), CultureInfo.InvariantCulture, out var number) && number >= least && number <= most
            ? number
            : throw new Refusal(ErrorCode.KEcpmInvalidCommand);

    /// <summary>A number that may be left out.</summary>
    public int Number(int index, int least, int most, int fallback) => index < words.Length ? (int)Number(index, least, most) : fallback;

    /// <summary>Two words that say how many units east and north of another place it is.</summary>
    public MapPoint PlaceFrom(MapPoint start, int index) =>
        new(start.X + (Number(index, -WorldSide, WorldSide) * 1000), start.Y + (Number(index + 1, -WorldSide, WorldSide) * 1000));

    /// <summary>The row of a table that the word names.</summary>
    public T Row<T>(Turn turn, int index) where T : class =>
        turn.Tables.Find<T>((int)Number(index, 0, int.MaxValue)) ?? throw new Refusal(ErrorCode.KEcpmInvalidCommand);
}
