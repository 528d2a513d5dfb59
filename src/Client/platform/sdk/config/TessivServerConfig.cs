namespace Client;

/// <summary>
/// The document "server_config": login servers, versions, maintenance, notices and links. Its date-times are wall-clock times of UTC−5.
/// A missing section is an empty one, which switches nothing on; only those whose absence means something can be null.
/// </summary>
public sealed class TessivServerConfig
{
    public Update update { get; set; } = new();
    public InformedConsent? informedConsent { get; set; }
    public Misc? misc { get; set; }
    public LoginBox loginBox { get; set; } = new();
    public ReviewCheck reviewCheck { get; set; } = new();
    public Messages messages { get; set; } = new();
    public PageLink? pageLink { get; set; }

    /// <summary>The first one is used.</summary>
    public List<LoginServerItem> LoginServer { get; set; } = [];

    public string? _ { get; set; }

    public override string ToString() => SdkJson.Write(this);

    /// <summary>Updates, hot fixes and maintenance.</summary>
    public sealed class Update
    {
        public IsMaintain isMaintain { get; set; } = new();
        public int maintainItemNum { get; set; }

        /// <summary>The page that the update windows open.</summary>
        public string googleUrl { get; set; } = "";

        public string appleUrl { get; set; } = "";
        public string hotfixUrl { get; set; } = "";

        /// <summary>Entries "version,number" joined by "|". The last one is for the white list, the others for everybody else.</summary>
        public string hotfixVersion { get; set; } = "";

        /// <summary>Each archive's SHA-256 digest in hexadecimal, by its "version,number". Without one it is not installed.</summary>
        public Dictionary<string, string> hotfixDigests { get; set; } = [];

        public SingleServerMaintain? singleServerMaintain { get; set; }
    }

    /// <summary>A maintenance is announced while the state is 1. Both ends of its period are exclusive.</summary>
    public sealed class IsMaintain
    {
        public int state { get; set; }
        public DateTime startAt { get; set; }
        public DateTime endAt { get; set; }
    }

    /// <summary>Limits the maintenance to some kingdoms.</summary>
    public sealed class SingleServerMaintain
    {
        /// <summary>"include": the listed kingdoms are under maintenance. Any other text: all but these.</summary>
        public string rule = "";

        /// <summary>Kingdom ids, one a line.</summary>
        public string server = "";
    }

    /// <summary>The settings of informed consent.</summary>
    public sealed class InformedConsent
    {
        public string mode { get; set; } = "";
    }

    /// <summary>Switches.</summary>
    public sealed class Misc
    {
        public string rating { get; set; } = "";

        /// <summary>"1" shows the gift-code entry, any other text hides it, null leaves it as it is laid out.</summary>
        public string? codeExchangeSwitch { get; set; }
    }

    /// <summary>The published versions, the login notice (from its start, up to but not at its end) and the white list.</summary>
    public sealed class LoginBox
    {
        public string nextVersion { get; set; } = "";

        /// <summary>An older application is offered an update.</summary>
        public string version { get; set; } = "";

        /// <summary>An older application must update.</summary>
        public string forceVersion { get; set; } = "";

        public int showLoginPop { get; set; }
        public DateTime startTime { get; set; }
        public DateTime endTime { get; set; }
        public int maintenanceAwardNum { get; set; }
        public List<WhiteListItem> whiteList { get; set; } = [];
    }

    /// <summary>One user id that is exempt from maintenance and gets the test hot fix.</summary>
    public sealed class WhiteListItem
    {
        public string userList { get; set; } = "";
    }

    /// <summary>Holds the texts.</summary>
    public sealed class Messages
    {
        public Content content { get; set; } = new();
    }

    /// <summary>The texts of the windows that stop a login. In those of a period, {0} is its start and {1} its end.</summary>
    public sealed class Content
    {
        public string maintain { get; set; } = "";
        public string update { get; set; } = "";
        public string forceUpdate { get; set; } = "";
        public string login { get; set; } = "";
    }

    /// <summary>Web addresses.</summary>
    public sealed class PageLink
    {
        /// <summary>The notice page: {0} is the game id and {1} the access key, so the filled address must never be logged.</summary>
        public string @event { get; set; } = "";

        public string guide { get; set; } = "";
        public string cdkey { get; set; } = "";
    }

    /// <summary>The address of a login server.</summary>
    public sealed class LoginServerItem
    {
        public string host { get; set; } = "";
        public int port { get; set; }
    }

    /// <summary>An application of this version or a later one is under review, and logs in here.</summary>
    public sealed class ReviewCheck
    {
        public string version { get; set; } = "";
        public string server { get; set; } = "";
        public int port { get; set; }
    }
}
