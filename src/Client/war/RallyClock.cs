namespace Client;

/// <summary>Puts the time left into the texts of armies and rallies. They show no days.</summary>
public static class RallyClock
{
    public static string TextWith(int textId, long seconds)
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, seconds));
        return Text(textId, $"{left.Hours:D2}", $"{left.Minutes:D2}", $"{left.Seconds:D2}");
    }
}
