namespace Client;

/// <summary>Those to whom the role has written, in a file of its own.</summary>
public static class RecentContacts
{
    public static string FilePath => Path.Combine(AppFolders.Persistent, "EmailContact", $"{Proxy<PlayerProxy>().StoredName}");

    /// <summary>The newest first.</summary>
    public static List<WriteMailReceiverInfo> Load() =>
    [
        .. (StoredJson.Read<List<WriteMailReceiverInfo?>>(MailFile.Read(FilePath) ?? "") ?? [])
            .OfType<WriteMailReceiverInfo>().DistinctBy(contact => contact.stableRid),
    ];

    /// <summary>Known receivers keep their places, and leave the caller's list; the others come first.</summary>
    public static void Add(List<WriteMailReceiverInfo> receivers)
    {
        var known = Load().Select(old => receivers.Find(each => each.stableRid == old.stableRid) ?? old).ToList();
        receivers.RemoveAll(each => known.Exists(old => old.stableRid == each.stableRid));
        Save(receivers.Count == 0
            ? known
            : [.. Enumerable.Reverse(receivers).Concat(known).Take(Data.Config.emailRecentContactsNum)]);
    }

    /// <summary>The same for those whom the player now writes to, except the player.</summary>
    public static void Remember(IEnumerable<WriteMailReceiverInfo> receivers)
    {
        var others = receivers.Where(each => each.stableRid != Proxy<PlayerProxy>().Rid).ToList();
        if (others.Count > 0)
            Add(others);
    }

    public static void Save(List<WriteMailReceiverInfo> contacts) => MailFile.Write(FilePath, StoredJson.Write(contacts));
}
