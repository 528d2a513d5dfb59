using System.Buffers;
using System.Net.Sockets;

namespace Client;

/// <summary>
/// A link that stands, with a thread that receives and one that sends. Each sleeps until it has work, and holds no lock while it is in
/// the socket. The main thread shares only the two queues with them.
/// </summary>
internal sealed class TCPLink(Socket socket, ProtocolResolverDelegate resolver, int serverPort, int clientPort)
{
    private readonly ArrayPool<byte> m_buffers = ArrayPool<byte>.Shared;
    private readonly Queue<Packet> m_sendingPackets = new();
    private readonly Queue<NetPackInfo> m_queueRcvData = new();
    private readonly object m_lockSend = new();
    private readonly object m_lockRcv = new();
    private readonly CircularBuffer m_receiveBuffer = new(TCPCommon.RECV_BUFFERQUEUE_POWER);

    // The frames of one read, which are handed over together.
    private readonly Queue<NetPackInfo> m_cut = new();
    private volatile bool m_isClosed;
    private bool m_receivingEnded;
    private int m_queuedBytes;
    private long m_bytesSent;
    private long m_bytesReceived;

    /// <summary>
    /// What had come when <see cref="Traffic"/> was last asked for. The next frame takes no more, or it would be chance whether it finds the
    /// answers to its own requests.
    /// </summary>
    private (int Frames, bool HasEnded)? m_settled = (0, false);

    /// <summary>The frames that have arrived and wait to be taken.</summary>
    public int Backlog
    {
        get
        {
            lock (m_lockRcv)
                return m_queueRcvData.Count;
        }
    }

    /// <summary>Null while nothing more can arrive. Asked for between two frames, it settles what the next one takes.</summary>
    public LinkTraffic? Traffic
    {
        get
        {
            lock (m_lockRcv)
            {
                m_settled = (m_queueRcvData.Count, m_receivingEnded);
                return m_receivingEnded || IsQueueFull() ? null : new LinkTraffic(serverPort, clientPort, m_bytesSent, m_bytesReceived);
            }
        }
    }

    public void Start()
    {
        new Thread(ThreadReceiveProcess) { IsBackground = true, Name = "Net receive" }.Start();
        new Thread(ThreadSendProcess) { IsBackground = true, Name = "Net send" }.Start();
    }

    public void Send(byte[] data, int size)
    {
        m_bytesSent += size;
        lock (m_lockSend)
        {
            m_sendingPackets.Enqueue(new Packet(data, size));
            Monitor.Pulse(m_lockSend);
        }
    }

    /// <returns>Whether the link is lost and these are its last: what a server says just before it hangs up must still arrive.</returns>
    public bool TakeFrames(Queue<NetPackInfo> taken, int budget)
    {
        lock (m_lockRcv)
        {
            var wasFull = IsQueueFull();
            var (frames, hasEnded) = m_settled ?? (budget, m_receivingEnded);
            m_settled = null;
            for (budget = Math.Min(budget, frames); budget > 0 && m_queueRcvData.TryDequeue(out var frame); budget--)
            {
                taken.Enqueue(frame);
                m_queuedBytes -= frame.packet_size;
            }

            if (wasFull && !IsQueueFull())
                Monitor.Pulse(m_lockRcv);
            return hasEnded && m_queueRcvData.Count == 0;
        }
    }

    public void Close()
    {
        m_isClosed = true;
        HangUp();
        socket.Dispose();

        lock (m_lockSend)
        {
            while (m_sendingPackets.TryDequeue(out var packet))
                m_buffers.Return(packet.Data);
            Monitor.Pulse(m_lockSend);
        }

        lock (m_lockRcv)
        {
            DropFrames(m_queueRcvData);
            Monitor.Pulse(m_lockRcv);
        }
    }

    public void DropFrames(Queue<NetPackInfo> frames)
    {
        while (frames.TryDequeue(out var frame))
            m_buffers.Return(frame.packet_content);
    }

    private bool IsQueueFull() => m_queueRcvData.Count >= TCPCommon.MaxQueuedFrames || m_queuedBytes >= TCPCommon.MaxQueuedBytes;

    /// <summary>Ends both directions, which wakes a worker that waits in the socket.</summary>
    private void HangUp()
    {
        try
        {
            socket.Shutdown(SocketShutdown.Both);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The link is down already.
        }
    }

    // A link that breaks is no error of the program.
    private void Report(Exception error, string fault)
    {
        if (m_isClosed)
            return;

        if (error is SocketException)
            Log.Info($"主动监测到网络已经断开: {error.Message}");
        else
            Log.Error(fault);
    }

    private void ThreadReceiveProcess()
    {
        var scratch = m_buffers.Rent(TCPCommon.RECV_BUFFER_SIZE);
        var open = true;
        while (open)
            open = WaitForRoom() && DealReceivePacket(scratch);

        m_buffers.Return(scratch);
        if (!m_isClosed)
            Log.Info("接收线程结束");
        lock (m_lockRcv)
            m_receivingEnded = true;
    }

    private bool WaitForRoom()
    {
        lock (m_lockRcv)
        {
            while (!m_isClosed && IsQueueFull())
                Monitor.Wait(m_lockRcv);
            return !m_isClosed;
        }
    }

    private bool DealReceivePacket(byte[] scratch)
    {
        var read = 0;
        try
        {
            read = socket.Receive(scratch.AsSpan(0, Math.Min(scratch.Length, m_receiveBuffer.GetEmptySize())));
            if (read == 0)
            {
                if (!m_isClosed)
                    Log.Info("主动监测到网络已经断开");
                return false;
            }

            if (!m_receiveBuffer.Write(scratch, 0, read))
            {
                Log.Error("读取缓存写入失败");
                return false;
            }

            // The ring can hold more than the scratch array shows at once.
            var more = true;
            while (more)
                more = CutFrames(scratch) > 0 && m_receiveBuffer.GetStoredSize() > 0;
            return true;
        }
        catch (Exception error)
        {
            Report(error, $"读缓存异常, msg:{error.Message} buff_size:{scratch.Length} readSize:{read}");
            return false;
        }
        finally
        {
            HandOverFrames();
        }
    }

    /// <returns>The bytes taken out of the ring.</returns>
    private int CutFrames(byte[] scratch)
    {
        var size = Math.Min(m_receiveBuffer.GetStoredSize(), scratch.Length);
        m_receiveBuffer.Peek(scratch, size);
        var offset = 0;
        while (offset < size && resolver(new ArraySegment<byte>(scratch, offset, size - offset)) is { } frame)
        {
            if (frame.packet_size <= 0 || frame.packet_size > size - offset)
                throw new InvalidDataException("The stream cannot be cut into frames.");

            offset += frame.packet_size;
            m_cut.Enqueue(frame);
        }

        m_receiveBuffer.Remove(offset);
        return offset;
    }

    private void HandOverFrames()
    {
        lock (m_lockRcv)
        {
            if (m_isClosed)
                DropFrames(m_cut);

            while (m_cut.TryDequeue(out var frame))
            {
                m_queueRcvData.Enqueue(frame);
                m_queuedBytes += frame.packet_size;
                m_bytesReceived += frame.packet_size;
            }
        }
    }

    private void ThreadSendProcess()
    {
        while (WaitForPacket(out var packet))
        {
            if (DealSendPacket(packet))
                continue;

            // Part of a frame may have gone out, so nothing can follow it. The receive thread then reports the loss.
            HangUp();
            break;
        }

        if (!m_isClosed)
            Log.Info("发送线程结束");
    }

    private bool WaitForPacket(out Packet packet)
    {
        lock (m_lockSend)
        {
            while (!m_isClosed && m_sendingPackets.Count == 0)
                Monitor.Wait(m_lockSend);
            return m_sendingPackets.TryDequeue(out packet);
        }
    }

    private bool DealSendPacket(Packet packet)
    {
        try
        {
            for (var rest = packet.Data.AsSpan(0, packet.Size); !rest.IsEmpty;)
                rest = rest[socket.Send(rest)..];
            return true;
        }
        catch (Exception error)
        {
            Report(error, $"写缓存异常：{error.Message}");
            return false;
        }
        finally
        {
            m_buffers.Return(packet.Data);
        }
    }
}
