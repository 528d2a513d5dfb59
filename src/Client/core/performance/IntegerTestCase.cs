namespace Client;

/// <summary>Wrapping arithmetic on integers of four widths.</summary>
public sealed class IntegerTestCase : PerformanceTestCase
{
    private const int LENGTH = 2;
    private const int times = 65_000;

    private readonly byte[] resultByteArray = new byte[LENGTH];
    private readonly short[] resultShortArray = new short[LENGTH];
    private readonly int[] resultIntArray = new int[LENGTH];
    private readonly long[] resultLongArray = new long[LENGTH];
    private byte randomByte;
    private short randomShort;
    private int randomInt;
    private long randomLong;

    public override void Initialize()
    {
        var random = new Random();
        randomInt = random.Next();
        randomByte = (byte)random.Next();
        randomLong = (long)random.Next() + int.MaxValue;
        randomShort = (short)random.Next();
    }

    public override void Run()
    {
        for (var round = 0; round < times; round++)
        {
            for (var i = 0; i < LENGTH; i++)
            {
                Calculate(out resultByteArray[i], randomByte);
                Calculate(out resultShortArray[i], randomShort);
                Calculate(out resultIntArray[i], randomInt);
                Calculate(out resultLongArray[i], randomLong);
                resultByteArray[i] = Math.Max(randomByte, resultByteArray[i]);
                resultShortArray[i] = Math.Min(randomShort, resultShortArray[i]);
                resultLongArray[i] = Math.BigMul(randomInt, randomInt);
                resultIntArray[i] = (int)resultLongArray[i];
            }
        }
    }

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
