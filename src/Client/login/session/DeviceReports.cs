using Protomsg;

namespace Client;

/// <summary>The reports on the device's state, which the server can slow down by refusing one.</summary>
internal sealed class DeviceReports
{
    private const int UsualSeconds = 30;
    private const double BytesInMebibyte = 1 << 20;

    private int m_seconds = UsualSeconds;

    /// <summary>The game time of the latest report; 0 while none are due.</summary>
    private double m_last;

    /// <summary>The next one goes out after the next login.</summary>
    public void Pause() => m_last = 0;

    public void SendIfDue()
    {
        if (m_last > 0 && Time.Now - m_last > m_seconds)
            Send();
    }

    public void Send()
    {
        m_last = Time.Now;
        Proxy<NetProxy>().SendMessage(new MsgCL2GSClientLogInfoRequest { ClientInfo = Describe() });
    }

    public void OnReply(MsgGS2CLClientLogInfoReply reply) => m_seconds = reply.ErrorCode == 0
        ? UsualSeconds
        : int.CreateSaturating(2L * m_seconds);

    private static string Describe()
    {
        var used = GC.GetTotalMemory(forceFullCollection: false) / BytesInMebibyte;
        var reserved = Environment.WorkingSet / BytesInMebibyte;
        var frameRate = Time.UnscaledDelta > 0 ? 1 / Time.UnscaledDelta : 0;
        var network = Device.IsNetworkReachable ? "ReachableViaLocalAreaNetwork" : "NotReachable";
        var memory = FormattableString.Invariant($"{used:0.##}/{reserved:0.##}/{Device.MemoryMegabytes}");

        var (level, ping) = (GraphicManager.GraphicLevel, ServerTimeModule.Instance.Ping);
        return FormattableString.Invariant($"graphic_leve={level}+memory={memory}+PFS={frameRate:0.##}+Netowk={network}+Ping={ping}");
    }
}
