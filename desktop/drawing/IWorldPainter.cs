namespace WrackleDesktop;

interface IWorldPainter : IDisposable
{
    /// <summary>The depth texture of the solid things that were painted last.</summary>
    uint Depth { get; }

    /// <summary>Cameras of the screen paint over one another.</summary>
    void Paint(Camera camera);

    /// <summary>Brings what the cameras painted to the window.</summary>
    void Show();
}
