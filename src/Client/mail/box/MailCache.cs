using System.Net;
using System.Text;
using Google.Protobuf;
using Protomsg;
using SQLite;

namespace Client;

/// <summary>One mail on the disk, as the server's record.</summary>
public sealed class MailCacheItem
{
    [PrimaryKey]
    public long Id { get; set; }

    public byte[]? Data { get; set; }
}

/// <summary>Keeps a role's mail between logins, in one database for each server and role. A write that fails is only logged.</summary>
public sealed class MailCache
{
    private const string m_dbName = "mail.db";

    private SQLiteConnection? m_connection;

    private SQLiteConnection Connection => m_connection ?? throw new InvalidOperationException("The cache is not open.");

    /// <summary>Empty without a server.</summary>
    public static string GetDBPath(long roleId)
    {
        if (FindProxy<NetProxy>() is not { MServerIp: { Length: > 0 } server } net)
            return "";

        // The game's own server has this address too.
        if (server == $"{IPAddress.Loopback}" && net.StoredSuffix.Length > 0)
            server = $"{server}:{net.MServerPort}";

        // A slash is a digit of Base64, and would name another folder.
        var name = Convert.ToBase64String(Encoding.UTF8.GetBytes(server)).Replace('/', '-');
        return Path.Combine(AppFolders.Persistent, $"{name}_{roleId}_{m_dbName}");
    }

    public static bool IsExistCache(long roleId) => File.Exists(GetDBPath(roleId));

    public static void DeleteCache(long roleId)
    {
        if (!IsExistCache(roleId))
            return;

        foreach (var suffix in (ReadOnlySpan<string>)["", "-wal", "-shm"])
            File.Delete(GetDBPath(roleId) + suffix);
    }

    /// <exception cref="SQLiteException">The file cannot be opened, or is no such database.</exception>
    public void Initialize(long roleId)
    {
        if (GetDBPath(roleId) is not { Length: > 0 } path)
            return;

        Log.Info($"mail cache db path:{path}");
        m_connection = new SQLiteConnection(path, SQLiteOpenFlags.ReadWrite | SQLiteOpenFlags.Create);

        // With a write-ahead log a kill loses the last write at most, and no frame waits for the disk.
        m_connection.EnableWriteAheadLogging();
        m_connection.Execute("pragma synchronous = normal");
        m_connection.Execute("create table if not exists MailCacheItem (Id bigint primary key not null, Data blob)");
        LeaveToServer(m_connection, Proxy<NetProxy>());
    }

    public void DeInitialize()
    {
        m_connection?.Dispose();
        m_connection = null;
    }

    /// <summary>The rows are read as the caller walks them. Null without a connection.</summary>
    public IEnumerable<MailCacheItem>? GetAllMails() => m_connection?.DeferredQuery<MailCacheItem>("select Id, Data from MailCacheItem");

    /// <exception cref="InvalidProtocolBufferException">The row is damaged.</exception>
    public EmailInfo MailCacheItemToEmailInfo(MailCacheItem item) => new(MailInfo.Parser.ParseFrom(item.Data ?? []));

    public void InsertMail(EmailInfo mail) => Write(nameof(InsertMail), mail.emailIndex, () => Connection.Insert(RowOf(mail)));

    public void UpdateMail(EmailInfo mail) => Write(nameof(UpdateMail), mail.emailIndex, () => Connection.Update(RowOf(mail)));

    public void DeleteMail(long id) => Write(nameof(DeleteMail), id, () => Connection.Delete<MailCacheItem>(id));

    public void InsertMails(IEnumerable<EmailInfo> mails) => Batch(mails, InsertMail);

    public void UpdateMails(IEnumerable<EmailInfo> mails) => Batch(mails, UpdateMail);

    /// <summary>Makes many writes cost what one does. One that fails leaves the others standing.</summary>
    public void Batch<T>(IEnumerable<T> items, Action<T> write)
    {
        Write(nameof(Batch), 0, () => m_connection?.BeginTransaction());
        try
        {
            foreach (var item in items)
                write(item);
        }
        finally
        {
            Write(nameof(Batch), 0, () => m_connection?.Commit());
        }
    }

    public void ClearCache() => Connection.DropTable<MailCacheItem>();

    /// <summary>The file is named by the address alone, and another server there has other mails of the same numbers.</summary>
    private static void LeaveToServer(SQLiteConnection cache, NetProxy net)
    {
        var port = cache.ExecuteScalar<int>("pragma user_version");
        if (net.StoredSuffix.Length == 0 || port == net.MServerPort)
            return;

        if (port != 0)
            cache.Execute("delete from MailCacheItem");
        cache.Execute($"pragma user_version = {net.MServerPort}");
    }

    private static MailCacheItem RowOf(EmailInfo mail) => new() { Id = mail.emailIndex, Data = mail.MailInfo.ToByteArray() };

    private static void Write(string operation, long id, Action write)
    {
        try
        {
            write();
        }
        catch (Exception error) when (error is SQLiteException or InvalidOperationException)
        {
            Log.Error($"MailCache {operation} Fail {id}:{error.Message}\r\n{error.StackTrace}");
        }
    }
}
