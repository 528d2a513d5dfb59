/*
 * Derives place and walking picture from the time alone, so nothing adds up from frame to frame.
 * The place changes with each update, the sprites only when the next picture is due.
 */
namespace Benchmarks;

/// <summary>Marches its soldiers to and fro between two points.</summary>
internal sealed class MarchingFormation(Vector3 from, Vector3 to, SpriteRenderer[] soldiers, Sprite[] walk) : Component
{
    private const float Speed = 1.1f;
    private const float PicturesPerSecond = 8;

    private readonly float _length = Vector3.Distance(from, to);
    /// <summary>
    /// No picture has this number, so the first update sets the sprites.
    /// </summary>
    private int _picture = -1;

    protected internal override void OnUpdate()
    {
        var covered = (float)Time.Now * Speed;
        Object.LocalPosition = Vector3.Lerp(from, to, Mathf.PingPong(covered, _length) / _length);

        var picture = (int)(Time.Now * PicturesPerSecond);
        if (picture == _picture)
            return;

        _picture = picture;
        // With a length of 8, a covered distance of 10 lies at 6 and in the second half of the 16
        // there and back, so the soldiers are returning.
        var isReturning = Mathf.Repeat(covered, _length * 2) >= _length;
        for (var i = 0; i < soldiers.Length; i++)
        {
            soldiers[i].Sprite = walk[(picture + i) % walk.Length];
            soldiers[i].FlipX = isReturning != (to.X < from.X);
        }
    }
}
