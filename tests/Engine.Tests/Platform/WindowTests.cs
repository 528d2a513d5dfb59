/*
 * Checks that drawing follows a resized window: pixel (127, 127) exists only once the 64 pixel
 * window has grown to 128.
 */
namespace Engine.Tests;

public sealed class WindowTests : DrawingTest
{
    [Fact]
    public void A_window_that_grows_is_drawn_up_to_its_new_edges()
    {
        const int Larger = 2 * Size;
        Camera.Background = Color.Parse("#0f0");
        Window.Current!.Resize(Larger, Larger);

        FrameRenderer.Prepare();
        Device.DrawFrame(Larger, Larger);
        AssertPixel("#0f0", Device.ReadScreen(), Larger - 1, Larger - 1);
    }
}
