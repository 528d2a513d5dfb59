namespace Client;

/// <summary>The points of a film's data, which are written as arrays of numbers.</summary>
internal static class FilmPoints
{
    /// <summary>Numbers that lack count as 0, and are logged.</summary>
    public static Vector2 Flat(float[]? numbers) => new(At(numbers, 0), At(numbers, 1));

    public static Vector3 Solid(float[]? numbers) => new(At(numbers, 0), At(numbers, 1), At(numbers, 2));

    private static float At(float[]? numbers, int index)
    {
        if (index < numbers?.Length)
            return numbers[index];

        Log.Error("数组数据错误，无法进行npc对话");
        return 0;
    }
}
