namespace Client;

/// <summary>A queue of fixed size for any number of producing threads and one consumer.</summary>
public sealed class LockFreeQueue<T> where T : class
{
    private readonly T?[] mElements;
    private readonly long mQueueMaxSize;
    private readonly long mQueueSizeMask;
    private long mHeadPos;
    private long mTailPos;

    public LockFreeQueue(int capacityPower)
    {
        mQueueMaxSize = PowerOfTwo(capacityPower);
        mQueueSizeMask = mQueueMaxSize - 1;
        mElements = new T?[mQueueMaxSize];
    }

    public static long PowerOfTwo(int e) => 1L << e;

    /// <returns>False if the queue is full: it never overwrites what has not been taken.</returns>
    public bool Push(T newElem)
    {
        while (true)
        {
            var position = Volatile.Read(ref mTailPos);
            if (position - Volatile.Read(ref mHeadPos) >= mQueueSizeMask)
                return false;
            if (Interlocked.CompareExchange(ref mTailPos, position + 1, position) != position)
                continue;

            Volatile.Write(ref mElements[position & mQueueSizeMask], newElem);
            return true;
        }
    }

    /// <summary>The oldest item; null if there is none, or if its producer has not stored it yet.</summary>
    public T? Pop()
    {
        var item = Interlocked.Exchange(ref mElements[mHeadPos & mQueueSizeMask], null);
        if (item != null)
            Interlocked.Increment(ref mHeadPos);
        return item;
    }

    public long getSize() => Volatile.Read(ref mTailPos) - Volatile.Read(ref mHeadPos);

    public bool isFull() => getSize() >= mQueueSizeMask;
}
