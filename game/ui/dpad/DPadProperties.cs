namespace WrackleGame;

/// <summary>Which menu each direction of the D-pad opens. A screen can put its own set in force while it is open.</summary>
public sealed class DPadProperties : Asset
{
    [Authored] DPadButtonProperties? _up, _right, _down, _left;
    /// <summary>A fifth menu, without a sign on the screen.</summary>
    [Authored] DPadButtonProperties? _leftShoulder;

    public DPadButtonProperties? Up => _up;
    public DPadButtonProperties? Right => _right;
    public DPadButtonProperties? Down => _down;
    public DPadButtonProperties? Left => _left;
    public DPadButtonProperties? LeftShoulder => _leftShoulder;
}
