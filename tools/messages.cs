// Writes the classes beside each schema in src/Protocol/Messages. Run it after a change in a schema:
// dotnet run tools/messages.cs
#:package protobuf-net.Reflection
using Google.Protobuf.Reflection;
using ProtoBuf.Reflection;

const string Folder = "src/Protocol/Messages";

var schemas = new FileDescriptorSet();
schemas.AddImportPath(Folder);
foreach (var path in Directory.GetFiles(Folder, "*.proto").Order()) schemas.Add(Path.GetFileName(path));
schemas.Process();
foreach (var error in schemas.GetErrors()) Console.Error.WriteLine(error);
if (schemas.GetErrors().Any(error => error.IsError)) return 1;

// Keep the schema's names, because scripts use them. Generate every repeated field, numeric ones too, as a non-null list.
var options = new Dictionary<string, string> { ["repeatedaslist"] = "yes", ["langver"] = "9" };
foreach (var file in CSharpCodeGenerator.Default.Generate(schemas, NameNormalizer.Null, options))
    File.WriteAllText(Path.Combine(Folder, file.Name), file.Text);
return 0;
