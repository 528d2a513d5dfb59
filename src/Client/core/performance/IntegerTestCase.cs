/*
 * Loads the processor with byte, short, int and long arithmetic. Initialize draws the operands and
 * must come before Run, which would otherwise work on zeros; PerformanceTester times only Run.
 * Each round sends the operands through Calculate, then replaces the results by a comparison or a
 * wide product.
 */
namespace Client;

/// <summary>Wrapping arithmetic on integers of four widths.</summary>
public sealed class IntegerTestCase : PerformanceTestCase
{
    private const int LENGTH = 2;
    private const int times = 65_000;

    private readonly byte[] m_resultByteArray = new byte[LENGTH];
    private readonly short[] m_resultShortArray = new short[LENGTH];
    private readonly int[] m_resultIntArray = new int[LENGTH];
    private readonly long[] m_resultLongArray = new long[LENGTH];
    private byte m_randomByte;
    private short m_randomShort;
    private int m_randomInt;
    private long m_randomLong;

    public override void Initialize()
    {
        var random = new Random();
        m_randomInt = random.Next();
        m_randomByte = (byte)random.Next();
        m_randomLong = (long)random.Next() + int.MaxValue;
        m_randomShort = (short)random.Next();
    }

    public override void Run()
    {
        for (var round = 0; round < times; round++)
        {
            for (var i = 0; i < LENGTH; i++)
            {
                Calculate(out m_resultByteArray[i], m_randomByte);
                Calculate(out m_resultShortArray[i], m_randomShort);
                Calculate(out m_resultIntArray[i], m_randomInt);
                Calculate(out m_resultLongArray[i], m_randomLong);
                m_resultByteArray[i] = Math.Max(m_randomByte, m_resultByteArray[i]);
                m_resultShortArray[i] = Math.Min(m_randomShort, m_resultShortArray[i]);
                m_resultLongArray[i] = Math.BigMul(m_randomInt, m_randomInt);
                // Keeps the low 32 bits of the product just stored, so it must come after it:
                // 65,536 squared is 2 to the power of 32, which leaves 0.
                m_resultIntArray[i] = (int)m_resultLongArray[i];
            }
        }
    }

    /// <summary>
    /// With the byte 20, the value goes to 40, back to 20, then 400 wraps to 144; 144 / 20 gives 7,
    /// and 7 % 20 stays 7. A random operand cut to a byte or short can be 0, hence the test before
    /// each division.
    /// </summary>
    private static void Calculate<T>(out T value, T operand) where T : IBinaryInteger<T>
    {
        value = operand;
        value += operand;
        value -= operand;
        value *= operand;
        value = T.IsZero(operand) ? T.Zero : value / operand;
        value = T.IsZero(operand) ? value : value % operand;
    }
}
