using System.Globalization;

namespace Client;

/// <summary>A notice's category. Events have a tab of their own; news and bulletins share the other.</summary>
public enum EnumNoticeBoardDataType
{
    None,
    Event,
    News,
    Bulletin,
}

/// <summary>A notice as the board shows it.</summary>
public sealed class ClientNoticeBoardDataItem
{
    public string id = "";
    public string title = "";
    public string content = "";
    public string imageUrl = "";
    public string redirectUrl = "";
    public EnumNoticeBoardDataType NoticeBoardDataType;

    /// <summary>Null until the picture has arrived.</summary>
    public Sprite? image;

    public string create_time = "";
    public bool is_hot;
    public bool is_new;

    /// <summary>Null if the time or one of the marks is missing or no number.</summary>
    public static ClientNoticeBoardDataItem? From(ServerNoticeBoardDataItem? notice)
    {
        var culture = CultureInfo.InvariantCulture;
        if (notice == null || !int.TryParse(notice.is_hot, culture, out var hot) || !int.TryParse(notice.is_new, culture, out var isNew)
            || !long.TryParse(notice.create_time, culture, out var seconds)
            || seconds < DateTimeOffset.MinValue.ToUnixTimeSeconds() || seconds > DateTimeOffset.MaxValue.ToUnixTimeSeconds())
        {
            return null;
        }

        return new ClientNoticeBoardDataItem
        {
            id = notice.id,
            title = notice.title,
            content = notice.content,
            imageUrl = notice.image,
            redirectUrl = notice.redirect_url,
            NoticeBoardDataType = CategoryOf(notice.type),
            create_time = Dates.DayAndTime(ServerTimeModule.Instance.ConvertToUTCTime(seconds)),
            is_hot = hot != 0,
            is_new = isNew != 0,
        };
    }

    public bool IsUnreadNew(long roleId) => is_new && Preferences.GetInt(ReadKey(roleId)) != 1;

    /// <summary>Only new notices take part in the read state.</summary>
    public void MarkRead(long roleId)
    {
        if (is_new)
            Preferences.SetInt(ReadKey(roleId), 1);
    }

    private static EnumNoticeBoardDataType CategoryOf(string type) => type switch
    {
        "event" => EnumNoticeBoardDataType.Event,
        "news" => EnumNoticeBoardDataType.News,
        "bulletin" => EnumNoticeBoardDataType.Bulletin,
        _ => EnumNoticeBoardDataType.None,
    };

    private string ReadKey(long roleId) => $"{roleId}{FindProxy<NetProxy>()?.StoredSuffix}{id}";
}
