namespace Tables;

public sealed partial class GameSettings
{
    /// <summary>The news page that the notice board opens.</summary>
    public string NoticeBoardUrl { get; set; } = "https://www.hearthmarch.example/event/news.php?game_id=1";

    /// <summary>Where the server publishes notices and hot fixes, as "http://host:port". The local one sets it.</summary>
    public string ServerSite { get; set; } = "";
}
