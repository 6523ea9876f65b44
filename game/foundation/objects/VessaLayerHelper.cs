namespace WrackleGame;

public static class VessaLayerHelper
{
    /// <summary>The layer of a mask: its highest one, and 31 for an empty mask.</summary>
    public static int ToLayer(int layerMask) => layerMask > 0 ? BitOperations.Log2((uint)layerMask) : 31;
}
