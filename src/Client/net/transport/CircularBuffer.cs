namespace Client;

/// <summary>A ring of bytes for one thread. Equal indexes mean empty, so it holds one byte less than its capacity.</summary>
public sealed class CircularBuffer
{
    private readonly byte[] m_buffer;
    private readonly int m_capacity;
    private readonly int m_capacityMask;
    private int m_head;
    private int m_tail;

    public CircularBuffer(int capacityPower)
    {
        m_capacity = PowerOfTwo(capacityPower);
        m_capacityMask = m_capacity - 1;
        m_buffer = new byte[m_capacity];
    }

    public static int PowerOfTwo(int e) => 1 << e;

    public int GetStoredSize() => (m_head - m_tail) & m_capacityMask;

    public int GetEmptySize() => m_capacityMask - GetStoredSize();

    /// <summary>Copies the oldest bytes without consuming them; false if fewer are stored.</summary>
    public bool Peek(byte[] destBuf, int bytes)
    {
        if (bytes < 0 || bytes > GetStoredSize())
            return false;

        var first = Math.Min(bytes, m_capacity - m_tail);
        Buffer.BlockCopy(m_buffer, m_tail, destBuf, 0, first);
        Buffer.BlockCopy(m_buffer, 0, destBuf, first, bytes - first);
        return true;
    }

    public bool Read(byte[] destBuf, int bytes) => Peek(destBuf, bytes) && Remove(bytes);

    /// <summary>Appends all of the bytes, or none and returns false.</summary>
    public bool Write(byte[] data, int offset, int bytes)
    {
        if (bytes < 0 || bytes > GetEmptySize())
            return false;

        var first = Math.Min(bytes, m_capacity - m_head);
        Buffer.BlockCopy(data, offset, m_buffer, m_head, first);
        Buffer.BlockCopy(data, offset + first, m_buffer, 0, bytes - first);
        m_head = (m_head + bytes) & m_capacityMask;
        return true;
    }

    public bool Remove(int bytes)
    {
        if (bytes < 0 || bytes > GetStoredSize())
            return false;

        m_tail = (m_tail + bytes) & m_capacityMask;
        return true;
    }

    public void Clear() => m_head = m_tail = 0;

    public WeakReference<byte[]> GetBuffer() => new(m_buffer);
}
