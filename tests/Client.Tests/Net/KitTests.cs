/*
 * Checks three independent tools of the network code: the byte ring, the queue between threads,
 * and the functions of Crypt.
 */
namespace Client.Tests;

public class KitTests
{
    [Fact]
    public void The_ring_keeps_the_order_across_its_end_and_refuses_what_does_not_fit()
    {
        // The argument 2 gives room for exactly three bytes, as the refused fourth byte below
        // shows.
        var ring = new CircularBuffer(2);
        var read = new byte[3];
        // Each round moves the start on by three bytes, so later rounds are written and read
        // across the end of the ring.
        for (byte round = 0; round < 5; round++)
        {
            // Begins at offset 1, so the leading 9 must not turn up in what is read.
            Assert.True(ring.Write([9, round, 1, 2], 1, 3));
            // The ring is full with three bytes: one more does not fit, and four can be neither
            // removed nor peeked at. A refused call must leave the contents as they are.
            Assert.False(ring.Write([9], 0, 1) || ring.Remove(4) || ring.Peek(read, 4));
            Assert.True(ring.Read(read, 3));
            Assert.Equal([round, 1, 2], read);
        }
    }

    [Fact]
    public void The_queue_loses_nothing_of_several_producers()
    {
        const int Producers = 3, Each = 2000;
        var queue = new LockFreeQueue<object>(6);
        for (var producer = 0; producer < Producers; producer++)
        {
            var numbers = Enumerable.Range(producer * Each, Each).ToList();
            // Push returns false when it cannot take the number, so each producer tries again
            // until it does. Background threads do not keep the process alive if the test fails.
            new Thread(() => numbers.ForEach(number => SpinWait.SpinUntil(() => queue.Push(number)))) { IsBackground = true }.Start();
        }

        var taken = new List<int>();
        SpinWait.SpinUntil(TakeAll, TimeSpan.FromSeconds(20));

        // Sorted, because the producers' numbers arrive interleaved. A lost or doubled number, or
        // a timeout above, makes the sequences differ.
        Assert.Equal(Enumerable.Range(0, Producers * Each), taken.Order());

        bool TakeAll()
        {
            // An empty queue gives null, which ends the loop; SpinUntil then calls again until all
            // 6000 are there.
            while (queue.Pop() is int number)
                taken.Add(number);
            return taken.Count == Producers * Each;
        }
    }

    [Fact]
    public void Both_sides_of_an_exchange_reach_one_secret()
    {
        var (x, y) = (Crypt.randomkey(), Crypt.randomkey());

        Assert.Equal(Crypt.dhsecret(Crypt.dhexchange(x)!, y), Crypt.dhsecret(Crypt.dhexchange(y)!, x));
        // The exchange is 5 to the power of the key, modulo P; BigInteger confirms it for the
        // largest exponent.
        Assert.Equal(Crypt.push64((ulong)BigInteger.ModPow(5, ulong.MaxValue, Crypt.P)), Crypt.dhexchange(Crypt.push64(ulong.MaxValue)));
        // A key of one byte instead of eight gives null here, but an exception from dhsecret.
        Assert.Null(Crypt.dhexchange([1]));
        Assert.Equal("Can't be 0", Assert.Throws<ArgumentException>(() => Crypt.dhsecret(x, [1])).Message);
    }

    [Fact]
    public void Digests_have_their_known_values()
    {
        // The hexadecimal text covers all eight bytes in order, so a changed byte order fails as
        // well as a changed value.
        Assert.Equal("05150000A7C6674E", Convert.ToHexString(Crypt.hashkey("")));
        Assert.Equal("8B5C880BA1179B1A", Convert.ToHexString(Crypt.hashkey("abc")));
        Assert.Equal("B2BC505D203CCD3A", Convert.ToHexString(Crypt.hmac64([1, 2, 3, 4, 5, 6, 7, 8], [9, 10, 11, 12, 13, 14, 15, 16])));
    }
}
