using System.Net.Sockets;

namespace Client;

// The two workers. Each sleeps until it has work, and holds no lock while it is in the socket.
public sealed partial class TCPConnector
{
    private readonly CircularBuffer m_receiveBuffer = new(TCPCommon.RECV_BUFFERQUEUE_POWER);

    // The frames of one read, which are handed over together.
    private readonly Queue<NetPackInfo> m_cut = new();

    /// <summary>Ends both directions, which wakes a worker that waits in the socket.</summary>
    private static void HangUp(Socket socket)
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
    private void ReportLoss(SocketException error)
    {
        if (!IsClosed)
            Log.Info($"主动监测到网络已经断开: {error.Message}");
    }

    private void ThreadReceiveProcess(Socket socket)
    {
        var scratch = m_buffers.Rent(TCPCommon.RECV_BUFFER_SIZE);
        var open = true;
        while (open)
            open = WaitForRoom() && DealReceivePacket(socket, scratch);

        m_buffers.Return(scratch);
        if (!IsClosed)
            Log.Info("接收线程结束");
        lock (m_lockRcv)
            m_receivingEnded = true;
    }

    private bool WaitForRoom()
    {
        lock (m_lockRcv)
        {
            while (!IsClosed && IsQueueFull())
                Monitor.Wait(m_lockRcv);
            return !IsClosed;
        }
    }

    private bool DealReceivePacket(Socket socket, byte[] scratch)
    {
        var read = 0;
        try
        {
            read = socket.Receive(scratch.AsSpan(0, Math.Min(scratch.Length, m_receiveBuffer.GetEmptySize())));
            if (read == 0)
            {
                if (!IsClosed)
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
        catch (SocketException error)
        {
            ReportLoss(error);
            return false;
        }
        catch (Exception error)
        {
            if (!IsClosed)
                Log.Error($"读缓存异常, msg:{error.Message} buff_size:{scratch.Length} readSize:{read}");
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
        while (offset < size && m_protocolResolver!(new ArraySegment<byte>(scratch, offset, size - offset)) is { } frame)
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
            if (IsClosed)
                DropFrames(m_cut);

            while (m_cut.TryDequeue(out var frame))
            {
                m_queueRcvData.Enqueue(frame);
                m_queuedBytes += frame.packet_size;
                m_bytesReceived += frame.packet_size;
            }
        }
    }

    private void ThreadSendProcess(Socket socket)
    {
        while (WaitForPacket(out var packet))
        {
            if (DealSendPacket(socket, packet))
                continue;

            // Part of a frame may have gone out, so nothing can follow it. The receive thread then reports the loss.
            HangUp(socket);
            break;
        }

        if (!IsClosed)
            Log.Info("发送线程结束");
    }

    private bool WaitForPacket(out Packet packet)
    {
        lock (m_lockSend)
        {
            while (!IsClosed && m_sendingPackets.Count == 0)
                Monitor.Wait(m_lockSend);
            return m_sendingPackets.TryDequeue(out packet);
        }
    }

    private bool DealSendPacket(Socket socket, Packet packet)
    {
        try
        {
            for (var rest = packet.Data.AsSpan(0, packet.Size); !rest.IsEmpty;)
                rest = rest[socket.Send(rest)..];
            return true;
        }
        catch (SocketException error)
        {
            ReportLoss(error);
            return false;
        }
        catch (Exception error)
        {
            if (!IsClosed)
                Log.Error($"写缓存异常：{error.Message}");
            return false;
        }
        finally
        {
            m_buffers.Return(packet.Data);
        }
    }
}
