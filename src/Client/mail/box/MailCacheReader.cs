/*
 * Loads the stored mails over several timer steps. The first step opens the database, later ones
 * parse a bounded number of rows each, and the last deletes the damaged rows and hands over the
 * list. A database error ends the reading, has the file replaced and hands over an empty list, so
 * the caller goes on either way.
 */
using Google.Protobuf;
using SQLite;

namespace Client;

/// <summary>Opens a role's cache and reads it, some rows in each frame. What is damaged is dropped: the server has it all.</summary>
internal sealed class MailCacheReader(MailCache cache, long roleId, Action<List<EmailInfo>> done)
{
    private const int RowsPerFrame = 200;

    private readonly List<EmailInfo> m_mails = [];
    private readonly List<long> m_damaged = [];
    private IEnumerator<MailCacheItem>? m_rows;
    private Timer? m_timer;

    public void Start() => m_timer = Timer.Start(0, Step, looped: true, realTime: true);

    public void Stop()
    {
        m_timer?.Cancel();
        m_rows?.Dispose();
    }

    private void Step()
    {
        try
        {
            if (ReadSome())
                return;

            // The open query is ended before rows are deleted through the same connection.
            Stop();
            cache.Batch(m_damaged, cache.DeleteMail);
        }
        catch (SQLiteException error)
        {
            Stop();
            Rebuild(error);
        }

        done(m_mails);
    }

    /// <returns>Whether there is more.</returns>
    private bool ReadSome()
    {
        if (m_rows == null)
        {
            cache.Initialize(roleId);
            m_rows = (cache.GetAllMails() ?? []).GetEnumerator();
            return true;
        }

        // With 450 rows, the step that opens is followed by three more: 200 rows, 200 rows, then
        // 50 and the end.
        for (var i = 0; i < RowsPerFrame; i++)
        {
            if (!m_rows.MoveNext())
                return false;

            // A record whose id differs from its row's would be held under one key and stored
            // under another, so it counts as damaged.
            if (Parse(m_rows.Current) is { } mail && mail.emailIndex == m_rows.Current.Id)
                m_mails.Add(mail);
            else
                m_damaged.Add(m_rows.Current.Id);
        }

        return true;
    }

    private EmailInfo? Parse(MailCacheItem row)
    {
        try
        {
            return cache.MailCacheItemToEmailInfo(row);
        }
        catch (InvalidProtocolBufferException error)
        {
            Log.Warning($"The cached mail {row.Id} is damaged: {error.Message}");
            return null;
        }
    }

    private void Rebuild(SQLiteException cause)
    {
        Log.Warning($"The mail cache is damaged and is made anew: {cause.Message}");
        m_mails.Clear();
        try
        {
            // The connection is closed before its file is deleted.
            cache.DeInitialize();
            MailCache.DeleteCache(roleId);
            cache.Initialize(roleId);
        }
        catch (Exception error) when (error is SQLiteException or IOException or UnauthorizedAccessException)
        {
            cache.DeInitialize();
            Log.Error($"Mail is not cached in this session: {error.Message}");
        }
    }
}
