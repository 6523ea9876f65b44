using System.Collections;

namespace Keel;

/// <summary>A scene on its way: wait for it in a routine, read its progress for the loading bar.</summary>
public sealed class SceneLoad : IWaited
{
    internal SceneLoad(string name, bool additive) => Routines.Start(Run(name, additive));

    /// <summary>0 to 1; it stands at 0.9 while the load is held back.</summary>
    public float Progress { get; private set; }

    public bool MayActivate { get; set; } = true;

    public bool IsDone { get; private set; }

    public Scene? Scene { get; private set; }

    /// <summary>Why there is no scene.</summary>
    public Exception? Error { get; private set; }

    IEnumerator Run(string name, bool additive)
    {
        yield return null;
        Progress = 0.9f;
        while (!MayActivate) yield return null;
        try { Scene = Scenes.Load(name, additive); }
        catch (Exception error)
        {
            Log.Exception(error, this);
            Error = error;
        }
        Progress = 1;
        IsDone = true;
    }
}
