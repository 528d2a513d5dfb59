/*
 * Sends the server a line of text on memory, frame rate, network and ping. SendDeviceReport notes
 * the time, and SendDeviceReportIfDue repeats it once more than the current interval has passed.
 * The reply sets that interval anew.
 */
using Protomsg;

namespace Client;

// The report on the device's state, which the server can slow down by refusing it.
public sealed partial class GlobalLoggingMediator
{
    private const int m_sendClientDeviceLogInternal = 30;
    private const double BytesInMebibyte = 1 << 20;

    private int m_curSendClientDeviceLogInternal = m_sendClientDeviceLogInternal;

    /// <summary>The game time of the latest report; 0 while none are due.</summary>
    private double m_lastSendClientDeviceLog;

    private static string DeviceReport()
    {
        var used = GC.GetTotalMemory(forceFullCollection: false) / BytesInMebibyte;
        var reserved = Environment.WorkingSet / BytesInMebibyte;
        // A frame time of 0 gives a rate of 0 instead of infinity; 0.02 gives 50.
        var frameRate = Time.UnscaledDelta > 0 ? 1 / Time.UnscaledDelta : 0;
        var network = Device.IsNetworkReachable ? "ReachableViaLocalAreaNetwork" : "NotReachable";
        var memory = FormattableString.Invariant($"{used:0.##}/{reserved:0.##}/{Device.MemoryMegabytes}");

        return FormattableString.Invariant(
            $"graphic_leve={GraphicManager.GraphicLevel}+memory={memory}+PFS={frameRate:0.##}+Netowk={network}+Ping={ServerTimeModule.Instance.Ping}");
    }

    private void SendDeviceReportIfDue()
    {
        // The first test keeps reports off until one has been sent directly.
        if (m_lastSendClientDeviceLog > 0 && Time.Now - m_lastSendClientDeviceLog > m_curSendClientDeviceLogInternal)
            SendDeviceReport();
    }

    private void SendDeviceReport()
    {
        m_lastSendClientDeviceLog = Time.Now;
        m_netProxy.SendMessage(new MsgCL2GSClientLogInfoRequest { ClientInfo = DeviceReport() });
    }

    /// <summary>
    /// Each refusal doubles the interval, 30 to 60 to 120, and an accepted report sets it back to
    /// 30. Doubling as a long and saturating stops it at int.MaxValue instead of turning negative.
    /// </summary>
    private void OnDeviceReportReply(MsgGS2CLClientLogInfoReply reply) => m_curSendClientDeviceLogInternal = reply.ErrorCode == 0
        ? m_sendClientDeviceLogInternal
        : int.CreateSaturating(2L * m_curSendClientDeviceLogInternal);
}
