using System.Text.RegularExpressions;

namespace Client;

/// <summary>
/// Gives what an installation keeps for a role on somebody else's server its present name. Once the role's number was all of it, later the
/// server's address followed as it had been typed.
/// </summary>
internal static class FormerNames
{
    private static readonly string[] s_folders = ["EmailContact", "EmailDraftWrite", "EmailDraftReply"];

    public static void TakeOver(PlayerProxy player, NetProxy net)
    {
        // Whoever has settings of his present name has taken over all. What bears his address may then belong to another role, which was there
        // before him.
        var (number, name) = ($"{player.Rid}", player.StoredName);
        if (net.StoredSuffix.Length == 0 || Preferences.Has(TipRemindProxy.IsFirstLogin + name))
            return;

        var typed = $"{number}@{Uri.EscapeDataString($"{net.MServerIp}:{net.MServerPort}")}";
        if (typed != name)
        {
            // Any digit that follows a short port may be one of another port.
            var end = net.MServerPort < 10_000 ? @"(?!\d)" : "";
            Rename($@"^(|.*\D){Regex.Escape(typed)}{end}(.*)$", name, isForGood: true);
            RenameFiles(typed, name, isForGood: true);
        }

        // Whoever comes from an older version has mail here.
        if (Preferences.Has(TipRemindProxy.IsFirstLogin + name) || !MailCache.IsExistCache(player.Rid))
            return;

        var hadNumberOnly = !Preferences.Keys.Any(key => key.Contains(name, StringComparison.Ordinal));
        Rename($"^([A-Za-z]+){number}()$", name, isForGood: false);
        if (!hadNumberOnly)
            return;

        // The marks of private talks go on with the partner's number.
        Rename($@"^([A-Za-z]+){number}(\d+)$", name, isForGood: false);
        RenameFiles(number, name, isForGood: false);
    }

    /// <param name="pattern">The former keys, with what stands before and after the name.</param>
    /// <param name="name">The present name.</param>
    /// <param name="isForGood">False if a role of the same number elsewhere may need the old ones. Then the new ones win.</param>
    private static void Rename(string pattern, string name, bool isForGood)
    {
        foreach (var key in Preferences.Keys.ToArray())
        {
            if (Regex.Match(key, pattern) is not { Success: true } parts)
                continue;

            var renamed = $"{parts.Groups[1]}{name}{parts.Groups[2]}";
            if (isForGood || !Preferences.Has(renamed))
                Preferences.Copy(key, renamed);
            if (isForGood)
                Preferences.Delete(key);
        }
    }

    private static void RenameFiles(string former, string name, bool isForGood)
    {
        var files = s_folders.Select(folder => new DirectoryInfo(Path.Combine(AppFolders.Persistent, folder)))
            .Where(folder => folder.Exists).SelectMany(folder => folder.GetFiles($"{former}*"));
        foreach (var file in files)
        {
            var rest = file.Name[former.Length..];
            var renamed = Path.Combine(file.DirectoryName!, name + rest);
            if (rest is not ("" or ['_', ..]) || (!isForGood && File.Exists(renamed)))
                continue;

            try
            {
                file.CopyTo(renamed, overwrite: true);
                if (isForGood)
                    file.Delete();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error(error.Message);
            }
        }
    }
}
