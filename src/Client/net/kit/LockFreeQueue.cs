namespace Client;

/// <summary>A queue of fixed size for any number of producing threads and one consumer.</summary>
public sealed class LockFreeQueue<T> where T : class
{
    private readonly T?[] m_elements;
    private readonly long m_queueMaxSize;
    private readonly long m_queueSizeMask;
    private long m_headPos;
    private long m_tailPos;

    public LockFreeQueue(int capacityPower)
    {
        m_queueMaxSize = PowerOfTwo(capacityPower);
        m_queueSizeMask = m_queueMaxSize - 1;
        m_elements = new T?[m_queueMaxSize];
    }

    public static long PowerOfTwo(int e) => 1L << e;

    /// <returns>False if the queue is full: it never overwrites what has not been taken.</returns>
    public bool Push(T newElem)
    {
        while (true)
        {
            var position = Volatile.Read(ref m_tailPos);
            if (position - Volatile.Read(ref m_headPos) >= m_queueSizeMask)
                return false;
            if (Interlocked.CompareExchange(ref m_tailPos, position + 1, position) != position)
                continue;

            Volatile.Write(ref m_elements[position & m_queueSizeMask], newElem);
            return true;
        }
    }

    /// <summary>The oldest item; null if there is none, or if its producer has not stored it yet.</summary>
    public T? Pop()
    {
        var item = Interlocked.Exchange(ref m_elements[m_headPos & m_queueSizeMask], null);
        if (item != null)
            Interlocked.Increment(ref m_headPos);
        return item;
    }

    public long getSize() => Volatile.Read(ref m_tailPos) - Volatile.Read(ref m_headPos);

    public bool isFull() => getSize() >= m_queueSizeMask;
}
