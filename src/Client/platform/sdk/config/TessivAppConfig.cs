namespace Client;

/// <summary>What the SDK fetches at start: the server configuration, the client's address, and the server's clock.</summary>
public class TessivAppConfig(ISdkObject? handle = null) : TessivObject(handle)
{
    private TessivServerConfig? m_config;
    private bool m_isRead;
    private long m_serverTime;
    private double m_timeSaveServerTime;
    private DateTimeOffset m_dateSaveServerTime = Time.Clock.GetUtcNow();

    /// <summary>Seconds since 1970. Once set it runs on with real time, whether the device's date is put back or the computer sleeps.</summary>
    public long serverTime
    {
        get
        {
            // While it sleeps only the date goes on.
            var byDate = (Time.Clock.GetUtcNow() - m_dateSaveServerTime).TotalSeconds;
            return m_serverTime + (long)Math.Max(Time.RealNow - m_timeSaveServerTime, byDate);
        }

        set
        {
            m_serverTime = value;
            (m_timeSaveServerTime, m_dateSaveServerTime) = (Time.RealNow, Time.Clock.GetUtcNow());
        }
    }

    public string getRawString() => CallText("getRawString");

    public string getClientIp() => CallText("getClientIP");

    /// <summary>Null if the text is no valid document.</summary>
    public TessivServerConfig? getServerConfig()
    {
        if (!m_isRead)
            m_config = ServerConfigReader.Read(getRawString());
        m_isRead = true;
        return m_config;
    }
}

/// <summary>The app configuration of a successful initialisation.</summary>
public sealed class TessivPrimaryAppConfig(ISdkObject? handle = null) : TessivAppConfig(handle);

/// <summary>The last app configuration that the SDK stored, offered when the initialisation fails. It may have no handle.</summary>
public sealed class TessivPrimaryAppConfigBackup(ISdkObject? handle) : TessivObject(handle)
{
    public TessivPrimaryAppConfig getAppconfig() => new(mObject.Field<ISdkObject>("appConf"));

    public TessivEasternStandardTime getBackupsTimeStamp() => new(mObject.Field<ISdkObject>("backupsTimeStamp"));
}

/// <summary>A stored app configuration whose time is a plain number.</summary>
public sealed class TessivAppConfigBackup(ISdkObject? handle) : TessivObject(handle)
{
    public TessivAppConfig appConfig => new(mObject.Field<ISdkObject>("appConf"));

    public long backupsTimeStamp => mObject.Field<long>("backupsTimeStamp");
}

/// <summary>A moment on the platform's clock.</summary>
public sealed class TessivEasternStandardTime(ISdkObject? handle) : TessivObject(handle)
{
    /// <summary>Seconds since 1970, UTC.</summary>
    public long getTimestamp() => CallObject("getTimestamp").Call<long>("longValue");
}
