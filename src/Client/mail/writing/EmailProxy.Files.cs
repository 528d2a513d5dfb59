/*
 * Keeps recent contacts and unsent drafts on disk, in paths that contain the current player's Rid,
 * so roles do not share them. Contacts are one JSON list, while a draft is two plain text files,
 * title and content. All access goes through ReadFile and WriteFile, which log I/O and permission
 * errors and do not pass them on, so callers see a failed read as null and are not told of a
 * failed write.
 */
namespace Client;

// Each role's recent contacts and drafts. A file that cannot be read counts as missing.
public sealed partial class EmailProxy
{
    /// <summary>
    /// In bytes, 1,048,576; a file of exactly this size is still read.
    /// </summary>
    private const long LargestFile = 1 << 20;

    public string GetEmailContactPath() => Path.Combine(AppFolders.Persistent, "EmailContact", $"{Proxy<PlayerProxy>().Rid}");

    public string GetEmailDraftPath(EmailDraftType type, EmailDraftTextType textType) =>
        Path.Combine(AppFolders.Persistent, $"EmailDraft{type}", $"{Proxy<PlayerProxy>().Rid}_{textType}");

    /// <summary>The newest first.</summary>
    public List<WriteMailReceiverInfo> GetContactInfo() =>
    [
        .. (StoredJson.Read<List<WriteMailReceiverInfo?>>(ReadFile(GetEmailContactPath()) ?? "") ?? [])
            .OfType<WriteMailReceiverInfo>().DistinctBy(contact => contact.stableRid),
    ];

    /// <summary>Known receivers keep their places, and leave the caller's list; the others come first.</summary>
    public void SaveNewContactInfo(List<WriteMailReceiverInfo> receivers)
    {
        // With A, B, C stored and B, D, E given, this yields A, B, C with B's newer data. ToList
        // must run before RemoveAll, which takes B out of the list searched here.
        var known = GetContactInfo().Select(old => receivers.Find(each => each.stableRid == old.stableRid) ?? old).ToList();
        receivers.RemoveAll(each => known.Exists(old => old.stableRid == each.stableRid));
        // New receivers go in reversed, so the last given comes first: E, D, A, B, C. The limit
        // then cuts from the old end.
        SaveContactToFile(receivers.Count == 0
            ? known
            : [.. Enumerable.Reverse(receivers).Concat(known).Take(Data.Config.emailRecentContactsNum)]);
    }

    /// <summary>The same for those whom the player now writes to, except the player.</summary>
    public void RememberReceivers(IEnumerable<WriteMailReceiverInfo> receivers)
    {
        // The new list also shields the caller's, since SaveNewContactInfo removes entries from
        // the one it gets.
        var others = receivers.Where(each => each.stableRid != Proxy<PlayerProxy>().Rid).ToList();
        if (others.Count > 0)
            SaveNewContactInfo(others);
    }

    public void SaveContactToFile(List<WriteMailReceiverInfo> contacts) => WriteFile(GetEmailContactPath(), StoredJson.Write(contacts));

    public EmailDraftData? GetDraftInfo(EmailDraftType type)
    {
        var title = ReadFile(GetEmailDraftPath(type, EmailDraftTextType.Title));
        var content = ReadFile(GetEmailDraftPath(type, EmailDraftTextType.Content));
        // One of the two files is enough for a draft; the other text is then null.
        return title == null && content == null ? null : new EmailDraftData { Title = title, Content = content };
    }

    public void SaveDraftInfoToFile(EmailDraftData draft, EmailDraftType type)
    {
        WriteFile(GetEmailDraftPath(type, EmailDraftTextType.Title), draft.Title);
        WriteFile(GetEmailDraftPath(type, EmailDraftTextType.Content), draft.Content);
    }

    /// <summary>
    /// Null texts make WriteFile delete both files.
    /// </summary>
    public void ClearDraftInfo(EmailDraftType type) => SaveDraftInfoToFile(new EmailDraftData(), type);

    private static string? ReadFile(string path)
    {
        try
        {
            return new FileInfo(path) is { Exists: true, Length: <= LargestFile } ? File.ReadAllText(path) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            CoreUtils.logService.Error(error.Message);
            return null;
        }
    }

    /// <summary>Replaces the file in one step, or deletes it for an empty text.</summary>
    private static void WriteFile(string path, string? text)
    {
        try
        {
            // Needed before deleting as well: File.Delete accepts a missing file but throws for a
            // missing folder.
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (string.IsNullOrEmpty(text))
            {
                File.Delete(path);
                return;
            }

            // Written beside the old file first, so that a failure midway leaves the old one
            // whole.
            File.WriteAllBytes(path + ".new", System.Text.Encoding.UTF8.GetBytes(text));
            File.Move(path + ".new", path, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            CoreUtils.logService.Error(error.Message);
        }
    }
}
