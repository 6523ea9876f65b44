using WrackleGame;

namespace WrackleDesktop;

/// <summary>Writes down what is going on whenever it has changed. Whoever reads the file finds it whole.</summary>
sealed class ReportFile(string path)
{
    string _written = "";

    public void Follow()
    {
        var report = PlayReport.Write();
        if (report == _written) return;
        _written = report;
        File.WriteAllText(path + ".new", report);
        File.Move(path + ".new", path, overwrite: true);
    }
}
