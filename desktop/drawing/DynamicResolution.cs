namespace WrackleDesktop;

/// <summary>Gives up fineness step by step while a machine can't keep up, and takes it back when it can.</summary>
sealed class DynamicResolution
{
    const int Most = 2;

    int _step = Most;

    /// <summary>Size of the world's image compared with the window.</summary>
    public float Scale => _step == Most ? 1 : 0.75f;

    /// <summary>Edges are softened after painting.</summary>
    public bool Smooths => _step > 0;

    public void GiveUp() => _step = Math.Max(0, _step - 1);

    /// <returns>Whether there was something to take back.</returns>
    public bool TryTakeBack()
    {
        if (_step == Most) return false;
        _step++;
        return true;
    }
}
