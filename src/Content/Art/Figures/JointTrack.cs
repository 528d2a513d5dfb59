namespace Content;

/// <summary>What a motion adds to one joint: lists of values that are spread evenly over its time.</summary>
internal sealed class JointTrack(RecipeLine line)
{
    private static readonly string[] s_channels = ["x", "y", "z", "yaw", "pitch", "roll", "grow"];

    private readonly float[][] _values = ValuesOf(line);
    private readonly float _lag = line.Number("lag", 0);

    public string Joint => line.Name;

    public JointPose At(float time, bool loops)
    {
        return new JointPose(new(Value(0), Value(1), Value(2)), new(Value(3), Value(4), Value(5)), Value(6));

        float Value(int channel)
        {
            if (_values[channel] is not { Length: > 0 } values)
                return 0;
            var place = loops ? (time + 1 - _lag) % 1 * values.Length : time * (values.Length - 1);
            return float.Lerp(values[(int)place % values.Length], values[((int)place + 1) % values.Length], place % 1);
        }
    }

    private static float[][] ValuesOf(RecipeLine line)
    {
        line.Allow([.. s_channels, "lag"]);
        return Array.ConvertAll(s_channels, line.Numbers);
    }
}

/// <summary>A joint's change from its rest. <paramref name="Turn"/> is yaw, pitch and roll; a growth of -1 makes it vanish.</summary>
internal readonly record struct JointPose(Vector3 Shift, Vector3 Turn, float Growth)
{
    public Matrix4x4 Matrix =>
        Matrix4x4.CreateScale(Math.Max(0, 1 + Growth))
        * Matrix4x4.CreateFromYawPitchRoll(float.DegreesToRadians(Turn.X), float.DegreesToRadians(Turn.Y), float.DegreesToRadians(Turn.Z))
        * Matrix4x4.CreateTranslation(Shift);

    public static JointPose operator +(JointPose a, JointPose b) => new(a.Shift + b.Shift, a.Turn + b.Turn, a.Growth + b.Growth);
}
