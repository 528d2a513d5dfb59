using Protomsg;

namespace Client;

/// <summary>A group of statuses, of which the city has one at a time.</summary>
public sealed class CityBuffGroupData(NormalStatusDefine status, NormalStatusSeriesDefine series)
{
    /// <summary>The current one, if any.</summary>
    public StatusInfo? StatusInfo;

    /// <summary>The row of the current or last status; at first the group's first.</summary>
    public NormalStatusDefine NormalStatusDefine = status;

    public NormalStatusSeriesDefine NormalStatusSeriesDefine = series;

    public bool IsActive => StatusInfo?.EndTime > ServerNow;
}

/// <summary>A line of the window of boosts: the title of a series, or a group.</summary>
public sealed class CityBuffItemData
{
    public const int TitleLine = 1;
    public const int GroupLine = 2;

    public int type;
    public string title = "";
    public CityBuffGroupData? cityBuffGroupData;

    public CityBuffItemData(int type, string title) => (this.type, this.title) = (type, title);

    public CityBuffItemData(int type, CityBuffGroupData group) => (this.type, cityBuffGroupData) = (type, group);
}

/// <summary>A line of the list of active statuses.</summary>
public sealed class BuffListItemData
{
    public string title = "";
    public StatusInfo? StatusInfo;
    public Timer? timer;
    public NormalStatusDefine? NormalStatusDefine;
}

/// <summary>What all running statuses add to an attribute until a server time.</summary>
public sealed record BuffInfo(long EndTime, float Value);
