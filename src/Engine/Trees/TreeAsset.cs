using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Trees;

/// <summary>
/// The file NAME.tree.json, which holds the root task. A task's own keys are "name", "disabled" and "children":
///
///     { "Sequence": {}, "children": [ { "name": "greet", "PlotDialog": { "PreWaitTime": 1 } } ] }
/// </summary>
public sealed class TreeAsset(string file, byte[] bytes) : Asset
{
    /// <summary>Makes fresh tasks, listed by id. After a mistake it logs an error with file and task, and returns none.</summary>
    internal TreeTask[] CreateTasks()
    {
        try
        {
            using var json = DataFile.Parse(bytes);
            var tasks = new List<TreeTask>();
            Read(json.RootElement, tasks);
            return [.. tasks];
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidOperationException)
        {
            Log.Error("content", $"Tree '{file}': {e.Message}");
            return [];
        }
    }

    static TreeTask Read(JsonElement json, List<TreeTask> tasks)
    {
        var name = json.ValueKind == JsonValueKind.Object && json.TryGetProperty("name", out var given) ? given.ToString() : null;
        TreeTask task;
        JsonElement[] children;
        try
        {
            task = NamedClass.Read<TreeTask>(json, "name", "disabled", "children");
            task.Disabled = json.TryGetProperty("disabled", out var disabled) && disabled.GetBoolean();
            children = json.TryGetProperty("children", out var list) ? [.. list.EnumerateArray()] : [];
            var most = (task as Composite)?.MostChildren ?? 0;
            if (children.Length > most) throw new FormatException($"a {task.Kind} takes at most {most} children");
        }
        catch (Exception e) when (e is FormatException or InvalidOperationException)
        {
            throw new FormatException($"task {tasks.Count}{(name == null ? "" : $" '{name}'")}: {e.Message}", e);
        }
        task.Id = tasks.Count;
        task.Name = name ?? task.Kind;
        tasks.Add(task);
        (task as Composite)?.Children = Array.ConvertAll(children, child => Read(child, tasks));
        return task;
    }
}
