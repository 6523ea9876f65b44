namespace WrackleGame;

public sealed class GraphicsPlayerData
{
    public float UIScale = 1;
    public bool VSync = true;
}
