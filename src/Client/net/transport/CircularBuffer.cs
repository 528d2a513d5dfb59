namespace Client;

/// <summary>A ring of bytes for one thread. Equal indexes mean empty, so it holds one byte less than its capacity.</summary>
public sealed class CircularBuffer
{
    private readonly byte[] mBuffer;
    private readonly int mCapacity;
    private readonly int mCapacityMask;
    private int mHead;
    private int mTail;

    public CircularBuffer(int capacityPower)
    {
        mCapacity = PowerOfTwo(capacityPower);
        mCapacityMask = mCapacity - 1;
        mBuffer = new byte[mCapacity];
    }

    public static int PowerOfTwo(int e) => 1 << e;

    public int GetStoredSize() => (mHead - mTail) & mCapacityMask;

    public int GetEmptySize() => mCapacityMask - GetStoredSize();

    /// <summary>Copies the oldest bytes without consuming them; false if fewer are stored.</summary>
    public bool Peek(byte[] destBuf, int bytes)
    {
        if (bytes < 0 || bytes > GetStoredSize())
            return false;

        var first = Math.Min(bytes, mCapacity - mTail);
        Buffer.BlockCopy(mBuffer, mTail, destBuf, 0, first);
        Buffer.BlockCopy(mBuffer, 0, destBuf, first, bytes - first);
        return true;
    }

    public bool Read(byte[] destBuf, int bytes) => Peek(destBuf, bytes) && Remove(bytes);

    /// <summary>Appends all of the bytes, or none and returns false.</summary>
    public bool Write(byte[] data, int offset, int bytes)
    {
        if (bytes < 0 || bytes > GetEmptySize())
            return false;

        var first = Math.Min(bytes, mCapacity - mHead);
        Buffer.BlockCopy(data, offset, mBuffer, mHead, first);
        Buffer.BlockCopy(data, offset + first, mBuffer, 0, bytes - first);
        mHead = (mHead + bytes) & mCapacityMask;
        return true;
    }

    public bool Remove(int bytes)
    {
        if (bytes < 0 || bytes > GetStoredSize())
            return false;

        mTail = (mTail + bytes) & mCapacityMask;
        return true;
    }

    public void Clear() => mHead = mTail = 0;

    public WeakReference<byte[]> GetBuffer() => new(mBuffer);
}
