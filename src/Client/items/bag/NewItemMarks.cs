namespace Client;

/// <summary>Which items the player has never looked at, kept on the device.</summary>
internal static class NewItemMarks
{
    private const int New = 1;
    private const int Seen = -1;

    /// <summary>Marks an item as new unless it has ever been marked.</summary>
    public static void Add(long itemId)
    {
        if (Preferences.GetInt(Key(itemId)) == 0)
            Preferences.SetInt(Key(itemId), New);
    }

    public static void Look(long itemId)
    {
        if (IsNew(itemId))
            Preferences.SetInt(Key(itemId), Seen);
    }

    public static bool IsNew(long itemId) => Preferences.GetInt(Key(itemId)) > 0;

    /// <summary>The item is new again when it next arrives.</summary>
    public static void Forget(long itemId) => Preferences.Delete(Key(itemId));

    private static string Key(long itemId) => $"{Proxy<PlayerProxy>().StoredName}/itemIndex:{itemId}";
}
