namespace Tables;

/// <summary>Where the table reader reports cells that it cannot read. A program with a log of its own points these at it.</summary>
public static class TableLog
{
    public static Action<string> Info { get; set; } = Console.WriteLine;

    public static Action<string> Error { get; set; } = Console.Error.WriteLine;
}
