namespace WrackleDesktop;

interface IWorldPainter : IDisposable
{
    /// <summary>The depth texture of the solid things that were painted last.</summary>
    uint Depth { get; }

    /// <summary>Cameras of the screen paint over one another.</summary>
    void Paint(Camera camera);

    /// <summary>Brings what the cameras painted to the window.</summary>
    /// <param name="canvases">The image that will be laid over it; 0 for none.</param>
    void Show(uint canvases);
}
