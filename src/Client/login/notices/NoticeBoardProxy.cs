using System.Text.Json;

namespace Client;

/// <summary>The operators' notices: fetches their page and its pictures over HTTP, and keeps the notices until the next reload.</summary>
public sealed class NoticeBoardProxy : GameProxy
{
    public const string ProxyNAME = nameof(NoticeBoardProxy);

    private readonly HashSet<WebRequest> m_requests = [];
    private readonly List<Sprite> m_pictures = [];

    public ServerNoticeBoardData? ServerNoticeBoardData { get; private set; }

    /// <summary>Null until the first page has arrived, like the two others. A page replaces the lists and never edits them.</summary>
    public IReadOnlyList<ClientNoticeBoardDataItem>? ClientAllNoticeBoardData { get; private set; }

    /// <summary>The bulletins and news.</summary>
    public IReadOnlyList<ClientNoticeBoardDataItem>? ClientGameNoticeBoardData { get; private set; }

    public IReadOnlyList<ClientNoticeBoardDataItem>? ClientEventNoticeBoardData { get; private set; }

    /// <summary>The role for which notices count as read.</summary>
    public static long RoleId => FindProxy<PlayerProxy>()?.Rid ?? 0;

    public static bool HasUnreadNew(IEnumerable<ClientNoticeBoardDataItem>? notices) =>
        notices?.Any(notice => notice.IsUnreadNew(RoleId)) == true;

    public override void OnRegister() => Log.Info(" NoticeBoardProxy register");

    public override void OnRemove()
    {
        Log.Info(" NoticeBoardProxy remove");
        foreach (var request in m_requests)
            request.Cancel();
        ClientAllNoticeBoardData = ClientGameNoticeBoardData = ClientEventNoticeBoardData = null;
        ReleaseUnusedPictures();
    }

    /// <summary>The address can hold the access key, so it is never logged. Without an answer the lists stay as they are.</summary>
    public void LoadAssetByUrlAsync(string url) => Fetch(url, response =>
    {
        if (response.IsNetworkError)
            Log.Warning("The notice page has not arrived.");
        else
            CacheNoticeBoardData(response.Text);
    });

    public void CacheNoticeBoardData(string text)
    {
        var notices = ReadPage(text);
        ClientAllNoticeBoardData = notices;
        ClientEventNoticeBoardData = notices.FindAll(notice => notice.NoticeBoardDataType is EnumNoticeBoardDataType.Event);
        ClientGameNoticeBoardData =
            notices.FindAll(notice => notice.NoticeBoardDataType is EnumNoticeBoardDataType.Bulletin or EnumNoticeBoardDataType.News);
        notices.ForEach(RequestNoticeImageAssetByUrlAsync);

        // An open board goes on showing the page that it was opened with.
        if (!Facade.HasMediator(nameof(UI_Win_NoticeBoardMediator)))
            ReleaseUnusedPictures();
        Notify(CmdConstant.OnNoticeBoardMsgRefresh);
    }

    public void RequestNoticeImageAssetByUrlAsync(ClientNoticeBoardDataItem notice)
    {
        if (!Device.IsWebAddress(notice.imageUrl))
            return;

        var url = notice.imageUrl = new Uri(notice.imageUrl).AbsoluteUri;
        Fetch(url, response =>
        {
            if (response.IsSuccess)
                CacheImage(url, response.Bytes);
        });
    }

    /// <summary>Gives a downloaded picture to the first notice of the current page that names its address.</summary>
    public void CacheImage(string url, byte[] picture)
    {
        if (ClientAllNoticeBoardData?.FirstOrDefault(notice => notice.imageUrl == url) is not { } owner)
        {
            Log.Error($"目标url不存在！{url}");
            return;
        }

        try
        {
            owner.image = new Sprite(Texture.Decode(picture, url), Vector2.Zero);
            m_pictures.Add(owner.image);
        }
        catch (InvalidDataException error)
        {
            Log.Warning(error.Message);
        }
    }

    /// <summary>Frees the pictures of earlier pages, since each page downloads its own.</summary>
    internal void ReleaseUnusedPictures()
    {
        foreach (var picture in m_pictures.Except(ClientAllNoticeBoardData?.Select(notice => notice.image) ?? []).ToList())
        {
            m_pictures.Remove(picture!);
            picture!.Texture.Destroy();
        }
    }

    private List<ClientNoticeBoardDataItem> ReadPage(string text)
    {
        try
        {
            ServerNoticeBoardData = ServerNoticeBoardData.Parse(text);
        }
        catch (JsonException error)
        {
            Log.Error($"The notice page is unreadable: {error.Message}");
            return [];
        }

        List<ClientNoticeBoardDataItem> notices = [];
        foreach (var item in ServerNoticeBoardData?.data ?? [])
        {
            if (ClientNoticeBoardDataItem.From(item) is not { } notice)
            {
                Log.Error($"The notice \"{item?.id}\" is unreadable; it and those after it are dropped.");
                break;
            }

            notices.Add(notice);
        }

        return notices;
    }

    private void Fetch(string url, Action<WebResponse> onAnswer)
    {
        var request = WebRequest.Get(url);
        m_requests.Add(request);
        request.Send(response =>
        {
            m_requests.Remove(request);
            onAnswer(response);
        });
    }
}
